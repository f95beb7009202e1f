const longest = 31;

/** Names that spreadsheet programs accept, each once. */
export function sheetNames(names: Iterable<string>): string[] {
  const taken = new Set<string>();
  for (const name of names) {
    let accepted = acceptedName(name);
    for (let number = 2; taken.has(accepted); number++) accepted = acceptedName(name, ` ${number}`);
    taken.add(accepted);
  }
  return [...taken];
}

/** A name that is too long is cut before its number. */
function acceptedName(name: string, number = ''): string {
  const accepted = (name + number).replace(/[\\/?*[\]:]/g, ' ').trim() || 'Sayfa';
  return accepted.length <= longest ? accepted : accepted.slice(0, longest - number.length) + number;
}
