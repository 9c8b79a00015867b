import type { Fields } from './documents';
import type { World } from './world';

/** The kinds of documents that can be shared as a PDF, by file name. */
const KINDS: Record<string, string> = {
  'purchase-order': 'purchase',
  'receive-order': 'receive',
  'transfer-out': 'transferOut',
  'wholesale-book': 'wholesale',
  'wholesale-order': 'sale',
  'wholesale-return': 'saleReturn',
};

/** Returns the address of a PDF with these documents. */
export const printAddress = ({ url }: World, file: string, orderFids: string[]): string =>
  `${url}/prints/${file}.pdf?orders=${orderFids.join(',')}`;

const textOf = ({ orderFid, orderStateName, details, ...order }: Fields): string[] => [
  `${orderFid} ${orderStateName}`,
  [order.outBranchName, order.branchName, order.supplierName, order.clientName].filter(Boolean).join(' '),
  ...details.map(({ itemName, itemUseQty, itemUseUnit }: Fields) => `${itemName}  ${itemUseQty}${itemUseUnit}`),
  '',
];

/** Converts letters and digits to full width, as not every viewer's Chinese font has narrow ones. */
const wide = (text: string): string =>
  text.replace(/[!-~]/g, (character) => String.fromCharCode(character.charCodeAt(0) + 0xfee0));
const hex = (text: string): string => Buffer.from(wide(text), 'utf16le').swap16().toString('hex');

/** Returns a page of plain text, in a font that every viewer has. */
function pdf(lines: string[]): string {
  const text = `BT /F 12 Tf 50 780 Td 20 TL ${lines.map((line) => `<${hex(line)}> Tj T*`).join(' ')} ET`;
  const font = '/BaseFont/STSong-Light';
  const objects = [
    '<</Type/Catalog/Pages 2 0 R>>',
    '<</Type/Pages/Kids[3 0 R]/Count 1>>',
    '<</Type/Page/Parent 2 0 R/MediaBox[0 0 595 842]/Contents 4 0 R/Resources<</Font<</F 5 0 R>>>>>>',
    `<</Length ${text.length}>>stream\n${text}\nendstream`,
    `<</Type/Font/Subtype/Type0${font}/Encoding/UniGB-UCS2-H/DescendantFonts[6 0 R]>>`,
    `<</Type/Font/Subtype/CIDFontType0${font}/CIDSystemInfo<</Registry(Adobe)/Ordering(GB1)/Supplement 2>>/FontDescriptor 7 0 R>>`,
    '<</Type/FontDescriptor/FontName/STSong-Light/Flags 6/FontBBox[-25 -254 1000 880]/ItalicAngle 0/Ascent 880/Descent -120/CapHeight 880/StemV 93>>',
  ];
  let file = '%PDF-1.4\n';
  const places = objects.map((object, i) => {
    const place = file.length;
    file += `${i + 1} 0 obj${object}endobj\n`;
    return `${String(place).padStart(10, '0')} 00000 n \n`;
  });
  const table = `xref\n0 ${objects.length + 1}\n0000000000 65535 f \n${places.join('')}`;
  return `${file}${table}trailer<</Size ${objects.length + 1}/Root 1 0 R>>\nstartxref\n${file.length}\n%%EOF`;
}

/** Returns the PDF for an address of `printAddress`; undefined for others. */
export function printedAt(world: World, { pathname, searchParams }: URL): string | undefined {
  const kind = KINDS[/^\/prints\/([a-z-]+)\.pdf$/.exec(pathname)?.[1] ?? ''];
  if (!kind) return undefined;
  const numbers = (searchParams.get('orders') ?? '').split(',').filter(Boolean);
  return pdf(numbers.flatMap((orderFid) => textOf(world.documents(kind).read(orderFid))));
}
