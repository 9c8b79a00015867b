import type { GlyphName } from '#/components/text/glyphs';
import { TileIcon } from '#/screens/homepage/tiles/TileIcon';
import type { AppSection, AppTile } from '#/screens/homepage/tiles/tile';
import { APP_TYPE_FUND } from '#/services/constants/appConstants';
import { $t } from '#/services/text/intl';

const tile = (key: string, name: string, authorities: string, glyph: GlyphName): AppTile => ({
  key,
  name,
  icon: <TileIcon glyph={glyph} color="#C98A2B" />,
  control: { module: APP_TYPE_FUND, authorities },
  filter: ({ unionUser }) => !!unionUser.group,
});

export const fundSections = (): AppSection[] => [
  {
    category: '资金',
    title: $t({ defaultMessage: '资金' }),
    content: [
      tile('fund/receipts/orders', $t({ defaultMessage: '付款单管理' }), '付款单管理', 'order'),
      tile('fund/accounts/orders', $t({ defaultMessage: '资金账户' }), '资金账户', 'store'),
      tile('fund/contact/list', $t({ defaultMessage: '往来对账(记账户流水)' }), '往来对账', 'select'),
      tile('fund/accounts-record/list', $t({ defaultMessage: '资金账户流水' }), '资金账户流水', 'statistic'),
    ],
  },
];
