import MenuItem from '@mui/material/MenuItem';
import TextField from '@mui/material/TextField';
import { useQuery } from '#/account/useQuery';
import { watchChecklists } from '#/data/contractQueries';
import type { Checklist } from '#/model/checklist';

interface ContractChecklistFieldProps {
  chosen: Checklist | null;
  onChosen: (chosen: Checklist | null) => void;
}

/** What is filled in at every visit. */
export function ContractChecklistField({ chosen, onChosen }: ContractChecklistFieldProps) {
  const { value: templates = [] } = useQuery(watchChecklists);
  // The contract keeps its list also when the template is gone.
  const isGone = chosen && !templates.some(({ id }) => id === chosen.id);
  const lists = isGone ? [...templates, chosen] : templates;
  if (lists.length === 0) return null;
  return (
    <TextField
      select
      label="Ziyarette kontrol listesi (isteğe bağlı)"
      value={chosen?.id ?? ''}
      onChange={({ target }) => onChosen(lists.find(({ id }) => id === target.value) ?? null)}
      slotProps={{ select: { displayEmpty: true }, inputLabel: { shrink: true } }}
    >
      <MenuItem value="">Yok</MenuItem>
      {lists.map(({ id, ad }) => (
        <MenuItem key={id} value={id}>
          {ad}
        </MenuItem>
      ))}
    </TextField>
  );
}
