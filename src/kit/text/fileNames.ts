/** Names of files are made of what people typed: "12/B" would be a folder. */
export const safeFileName = (name: string) => name.replace(/[/\\\p{Cc}]/gu, '-');
