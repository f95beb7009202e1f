/** The shortest password the sign-in service takes. The phone asks for more where people choose their own. */
export const isWeakPassword = (password: string) => password.length < 6;

export const normalizeEmail = (email: string) => email.trim().toLowerCase();

export const isEmail = (email: string) => email.length <= 254 && /^[^\s@]+@[^\s@]+$/.test(email);
