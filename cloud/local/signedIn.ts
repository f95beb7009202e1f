/** What a checked identity token says of the person who asks. */
export interface SignedIn {
  uid: string;
  email: string;
  /** Seconds since 1970. */
  signedInAt: number;
  /** "totp" when an authenticator app confirmed the sign-in. */
  secondFactor: string | undefined;
  /** All claims, as the access rules see them in `request.auth.token`. */
  claims: { [claim: string]: unknown };
}
