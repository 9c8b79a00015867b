/** Computers read barcode readers without a field, and iPhones have none that type. */
export const ReaderField = () => null;
