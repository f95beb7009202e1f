import MenuItem from '@mui/material/MenuItem';
import TextField from '@mui/material/TextField';

interface RoleSelectProps<Role extends string> {
  /** Read out: which column it is about. */
  column: string;
  labels: Readonly<Record<Role, string>>;
  role: Role;
  /** Shown, but not for this person. */
  forbidden?: readonly Role[];
  onChosen: (role: Role) => void;
}

/** What stands in a column of somebody's list. */
export function RoleSelect<Role extends string>(select: RoleSelectProps<Role>) {
  const { column, labels, role, forbidden = [], onChosen } = select;
  return (
    <TextField
      select
      size="small"
      value={role}
      onChange={({ target }) => onChosen(target.value as Role)}
      slotProps={{ select: { SelectDisplayProps: { 'aria-label': `${column}: ${labels[role]}` } } }}
      sx={{ flex: 'none', width: 148 }}
    >
      {(Object.keys(labels) as Role[]).map((one) => (
        <MenuItem key={one} value={one} disabled={forbidden.includes(one)}>
          {labels[one]}
        </MenuItem>
      ))}
    </TextField>
  );
}
