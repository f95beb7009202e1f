/**
 * What two people wrote into one note at the same time: quote and technician go by it, so nobody's words are lost.
 * What was only added to the note stands below what the other has made of it.
 */
export function keepBothNotes(opened: string, typed: string, latest: string): string {
  const [before, mine, theirs] = [opened.trim(), typed.trim(), latest.trim()];
  if (theirs === before || theirs === mine) return mine;
  if (mine === before) return theirs;
  const added = mine.startsWith(before) ? mine.slice(before.length).trim() : mine;
  return `${theirs}\n${added}`.trim();
}
