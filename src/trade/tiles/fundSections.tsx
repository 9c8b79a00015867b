import type { GlyphName } from '#/components/text/glyphs';
import type { RouteName } from '#/services/navigation/routes';
import { $t } from '#/services/text/intl';
import type { AppSection, AppTile } from '#/trade/tiles/tile';
import { tileArea } from '#/trade/tiles/tileArea';

const fund = tileArea('#B87D1F');
const tile = (key: RouteName, name: string, glyph: GlyphName): AppTile =>
  fund(key, name, glyph, { filter: ({ unionUser }) => !!unionUser.group });

export const fundSections = (): AppSection[] => [
  {
    category: '资金',
    title: $t({ defaultMessage: '资金' }),
    content: [
      tile('fund/receipts/orders', $t({ defaultMessage: '付款单管理' }), 'receipt-yuan'),
      tile('fund/accounts/orders', $t({ defaultMessage: '资金账户' }), 'bank'),
      tile('fund/contact/list', $t({ defaultMessage: '往来对账(记账户流水)' }), 'balance'),
      tile('fund/accounts-record/list', $t({ defaultMessage: '资金账户流水' }), 'sheet-yuan'),
    ],
  },
];
