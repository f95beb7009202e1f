/**
 * While an iPhone sleeps it may end a page's line to the browser's database. Nothing can be read or written then, and
 * only a new page gets another line.
 */
export const isLostDatabase = (error: unknown): boolean => /Indexed Database server/.test(String(error));

/** Never completes when the database gives no answer: being slow isn't being lost. */
export const databaseIsLost = () =>
  new Promise<boolean>((answer) => {
    const asked = indexedDB.open('uyanma');
    asked.onerror = () => answer(isLostDatabase(asked.error));
    asked.onsuccess = () => {
      asked.result.close();
      answer(false);
    };
  });
