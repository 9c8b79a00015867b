import { printAsync } from 'expo-print';

/** Whether this build can open the system's print dialog. */
export const canPrintPictures: boolean = true;

const quoted = (address: string): string => address.replaceAll('&', '&amp;').replaceAll('"', '&quot;');

const pageOf = (addresses: readonly string[]): string =>
  '<!doctype html><html><head><meta charset="utf-8">' +
  '<meta name="viewport" content="width=device-width, initial-scale=1, maximum-scale=1, user-scalable=no">' +
  '<style>@page{margin:0}*{margin:0;padding:0}body{text-align:center}img{display:block;width:100%;height:auto}</style></head>' +
  `<body>${addresses.map((address) => `<img src="${quoted(address)}">`).join('')}</body></html>`;

/**
 * Opens the system's print dialog with all pictures, one below the other. It doesn't return whether they were printed.
 */
export const printPictures = (addresses: readonly string[]): Promise<void> => printAsync({ html: pageOf(addresses) });
