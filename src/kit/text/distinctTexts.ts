import { toLowerCaseTr } from '#/kit/text/turkish';

/** For choices that are told apart by their text alone: twins get a number, "Veli Can (2)". */
export function distinctTexts(texts: readonly string[]): string[] {
  const taken = new Set<string>();
  return texts.map((text) => {
    let distinct = text;
    for (let number = 2; taken.has(toLowerCaseTr(distinct)); number++) distinct = `${text} (${number})`;
    taken.add(toLowerCaseTr(distinct));
    return distinct;
  });
}
