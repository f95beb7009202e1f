import Button from '@mui/material/Button';
import IconShow from '~icons/ic/outline-visibility';
import IconHide from '~icons/ic/outline-visibility-off';

interface ProfitToggleButtonProps {
  shown: boolean;
  onToggle: (shown: boolean) => void;
}

/** Costs stay hidden until they are asked for: the customer often looks on. */
export function ProfitToggleButton({ shown, onToggle }: ProfitToggleButtonProps) {
  return (
    <Button
      size="small"
      startIcon={shown ? <IconHide /> : <IconShow />}
      style={{ flex: 'none' }}
      onClick={() => onToggle(!shown)}
    >
      {shown ? 'Gizle' : 'Kârı göster'}
    </Button>
  );
}
