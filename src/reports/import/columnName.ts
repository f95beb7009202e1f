import { columnLetters } from '#/kit/xlsx/columnLetters';

/** For a column without a name of its own: "C sütunu". */
export const unnamedColumn = (index: number) => `${columnLetters(index + 1)} sütunu`;
