import 'pdfmake/interfaces';

/** What the writer knows, but its types don't yet. */
declare module 'pdfmake/interfaces' {
  interface Style {
    /** Lines of a text that would go beyond it are left out. */
    maxHeight?: number | undefined;
    /** Of a column beside others. */
    verticalAlignment?: 'top' | 'middle' | 'bottom' | undefined;
  }
}
