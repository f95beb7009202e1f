/** Only iPhones and iPads say whether the application was opened from the home screen. */
const { standalone } = (globalThis.navigator ?? {}) as { standalone?: boolean };

export const isIPhone = () => standalone !== undefined;
/** There, Safari has no downloads. */
export const isOnHomeScreenOfIPhone = () => standalone === true;
