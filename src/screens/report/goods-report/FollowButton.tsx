import { PressArea } from '#/components/button/PressArea';
import { Icon } from '#/components/text/Icon';
import { scaleSize } from '#/components/theme/sizeScale';
import { error_color } from '#/components/theme/themeTokens';
import { navigate } from '#/services/navigation/rootNavigation';
import { $t } from '#/services/text/intl';
import type { GroupRow } from '#/trade/report/report';

interface Props {
  row: GroupRow;
  /** Called after the product's templates have changed. */
  onChange: () => void;
}

/** A heart, which is filled for followed goods. It opens the templates for the product. */
export function FollowButton({ row: { values }, onChange }: Props) {
  const itemFlagNum = String(values.itemFlagNum || '');
  const open = () =>
    navigate('vio/my-favorite/orders-select', { itemNum: Number(values.itemNum), itemFlagNum, refresh: onChange });
  return (
    <PressArea
      role="checkbox"
      aria-label={$t({ defaultMessage: '我的关注' })}
      aria-checked={!!itemFlagNum}
      onPress={open}
    >
      <Icon
        name={itemFlagNum ? 'heart-full' : 'heart'}
        size={scaleSize(40)}
        color={itemFlagNum ? error_color : '#888'}
      />
    </PressArea>
  );
}
