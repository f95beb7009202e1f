/** Puts together what a person reads in a cell: the pieces of differing look, without the reading aids over them. */
export class RichText {
  value = '';
  private aids = 0;
  private texts = 0;

  open(name: string): void {
    if (this.aids > 0 || name === 'rPh') this.aids++;
    else if (this.texts > 0 || name === 't') this.texts++;
  }
  close(): void {
    if (this.aids > 0) this.aids--;
    else if (this.texts > 0) this.texts--;
  }
  text(text: string): void {
    if (this.texts > 0 && this.aids === 0) this.value += text;
  }
}
