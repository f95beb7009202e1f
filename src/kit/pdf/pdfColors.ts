/** The look of everything that leaves the business on paper. */
export const pdfColors = {
  gold: '#7E5A26',
  grey: '#5B6168',
  rule: '#DCD6CC',
  tableHeader: '#F4EEE4',
  photo: '#ECE5DA',
  cancelled: '#9B2C2C',
  cancelledTint: '#F8E7E5',
};
