import { CustomerEditorPage } from '#/customers/editor/CustomerEditorPage';

/** Opened by the phone's question after a call: the caller was a customer. */
export const AfterCallPage = () => <CustomerEditorPage afterCall />;
