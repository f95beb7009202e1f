interface PickFileOptions {
  /** Types and endings, such as "text/xml,application/xml,.xml"; Android greys out what isn't named. */
  accept?: string;
  /** Opens the camera instead, where the browser can. */
  capture?: 'environment';
}

/** Lets the person choose one file; null when he cancelled. */
export function pickFile({ accept = '', capture }: PickFileOptions = {}): Promise<File | null> {
  const input = document.createElement('input');
  input.type = 'file';
  input.accept = accept;
  if (capture) input.capture = capture;
  input.hidden = true;
  // An iPhone may forget a field that isn't in the page, and with it what was chosen.
  document.body.append(input);
  const chosen = new Promise<File | null>((picked) => {
    input.addEventListener('change', () => picked(input.files?.[0] ?? null));
    input.addEventListener('cancel', () => picked(null));
    input.click();
  });
  return chosen.finally(() => input.remove());
}
