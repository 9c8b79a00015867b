import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { ClaimLineEditor } from '#/trade/wholesale/claim/ClaimLineEditor';
import type { ClaimLine } from '#/trade/wholesale/claim/whsInnerOrder';

export interface Params {
  item: ClaimLine;
  /** The application that it belongs to. */
  doc?: string;
}

const ClaimLineScreen = ({ navigation, route }: ScreenProps<Params>) => (
  <ClaimLineEditor navigation={navigation} item={route.params.item} />
);

export const StackScreen = defineScreen<Params>({
  name: 'dealer/inner-order-edit',
  component: ClaimLineScreen,
  options: { title: $t({ defaultMessage: '商品明细' }) },
});
