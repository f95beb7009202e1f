/** A refusal by the word that the client's sign-in library turns into its own, such as "auth/weak-password". */
export class SignInRefusal extends Error {}
