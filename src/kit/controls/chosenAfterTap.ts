interface ChoiceRules {
  multiSelect: boolean;
  /** A single choice can be changed, but not emptied. */
  keepOneSelected: boolean;
}

/** The new choice once a chip has been tapped; the given one stays as it is. */
export function chosenAfterTap(
  selected: ReadonlySet<string>,
  option: string,
  { multiSelect, keepOneSelected }: ChoiceRules,
): Set<string> {
  const chosen = new Set(multiSelect ? selected : []);
  const staysChosen = !multiSelect && keepOneSelected;
  if (selected.has(option) && !staysChosen) chosen.delete(option);
  else chosen.add(option);
  return chosen;
}
