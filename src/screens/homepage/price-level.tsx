import { at, SettingsPage } from '#/components/page/SettingsPage';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';

/** Chooses the further sale prices that the app shows. */
const PriceLevel = () => (
  <SettingsPage
    groups={[
      {
        rows: [
          { title: $t({ defaultMessage: '售价2' }), at: at('level2Price') },
          { title: $t({ defaultMessage: '售价3' }), at: at('level3Price') },
          { title: $t({ defaultMessage: '售价4' }), at: at('level4Price') },
        ],
      },
    ]}
  />
);

export const StackScreen = defineScreen({
  name: 'homepage/price-level',
  component: PriceLevel,
  options: { title: $t({ defaultMessage: '价格级别显示' }) },
});
