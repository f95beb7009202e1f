import Button from '@mui/material/Button';
import { DialogFrame } from '#/kit/dialogs/DialogFrame';
import { openDialog } from '#/kit/pages/pageStack';

type Act<Result> = () => Result | Promise<Result>;

/** For what the browser does only while a button is being pressed. */
export async function askForTap<Result>(act: Act<Result>): Promise<Result> {
  const done = await openDialog(ReadyDialog<Result>, { act });
  if (!done) throw new DOMException('No second tap', 'AbortError');
  return done.result;
}

function ReadyDialog<Result>({
  act,
  close,
}: {
  act: Act<Result>;
  close: (done?: { result: Promise<Result> }) => void;
}) {
  return (
    <DialogFrame
      title="Açılmaya hazır"
      actions={
        // Whatever it gives or throws goes to whoever asked.
        <Button variant="contained" onClick={() => close({ result: new Promise((give) => give(act())) })}>
          Aç
        </Button>
      }
    >
      Hazırlanması biraz sürdü; açmak için bir kez daha bas.
    </DialogFrame>
  );
}
