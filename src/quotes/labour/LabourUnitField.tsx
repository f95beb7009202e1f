import MenuItem from '@mui/material/MenuItem';
import TextField from '@mui/material/TextField';
import { unitsWith } from '#/quotes/labour/labourChoice';

interface LabourUnitFieldProps {
  value: string;
  onChange: (unit: string) => void;
}

export const LabourUnitField = ({ value, onChange }: LabourUnitFieldProps) => (
  <TextField select label="Birim" value={value} onChange={({ target }) => onChange(target.value)}>
    {unitsWith(value).map((unit) => (
      <MenuItem key={unit} value={unit}>
        {unit}
      </MenuItem>
    ))}
  </TextField>
);
