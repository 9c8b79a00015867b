import type { LegacyTemplate } from '#/devices/labels/legacyPriceTag';
import { getPriceTagConfig } from '#/services/partners/partners';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';

/**
 * Converts millimetres to the units of templates. Printers draw 8 dots a millimetre, and templates have 72 points for
 * 203 dots.
 */
const millimetres = (length: number): number => ((length * 8) / 203) * 72;

const text = (textFieldExpression: string, x: number, y: number, height: number, size: number, isBold = false) => ({
  reportElement: { x, y, width: 0, height },
  textElement: { font: { size, isBold } },
  textFieldExpression,
});
const fixed = (words: string, y: number, width: number) => ({
  reportElement: { x: 0, y, width, height: 18 },
  textElement: { font: { size: 14 } },
  text: words,
});

/** Returns the default label with name, saving, price and barcode, in the size of the printer's paper. */
function usualLabel(printerPaper: string): LegacyTemplate {
  const [width = 40, height = 30] = printerPaper.split(',').map(Number);
  return {
    pageWidth: millimetres(width),
    pageHeight: millimetres(height),
    leftMargin: millimetres(3),
    topMargin: 0,
    detail: {
      band: {
        componentElement: {
          reportElement: { x: 0, y: 53, width: 213, height: 30 },
          'jr:barbecue': { drawText: true, 'jr:codeExpression': '$F{itemBarcode}' },
        },
        textField: [
          text('$F{itemName}', 0, 2, 20, 16, true),
          text('$F{save}', 40, 22, 18, 14),
          text('$F{itemMoney}', 40, 34, 18, 14),
        ],
        staticText: [fixed($t({ defaultMessage: '节省' }), 22, 0), fixed($t({ defaultMessage: '小计' }), 34, 51)],
      },
    },
  };
}

/** Returns the template of the printer settings, or else the default one. */
export async function readLabelTemplate(): Promise<LegacyTemplate> {
  const { labelType, printerPaper } = getSession().preferences;
  if (!labelType.packingPrice) return usualLabel(printerPaper);
  const config = await getPriceTagConfig(labelType.packingPrice);
  const { jasperReport } = JSON.parse(config || '{}') as { jasperReport?: LegacyTemplate };
  return jasperReport ?? usualLabel(printerPaper);
}
