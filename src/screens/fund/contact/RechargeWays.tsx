import { StyleSheet, View } from 'react-native';
import { Check } from '#/components/input/Check';
import { ListItem } from '#/components/list/ListItem';
import { Tag } from '#/components/text/Tag';
import { Text } from '#/components/text/Text';
import { whitespace } from '#/components/theme/themeTokens';
import { $t } from '#/services/text/intl';
import type { RechargeRequest } from '#/trade/fund/contact/contactService';
import { rechargeFee } from '#/trade/fund/contact/recharge';

type Way = RechargeRequest['recharge_pay_type'];

interface Props {
  way: Way;
  /** Whether the company accepts bank transfers, as few do. */
  canTransfer: boolean;
  amount: number;
  /** The fee of online payments, in percent. */
  rate?: number;
  onChange: (way: Way) => void;
}

export const wayName = (way: Way): string =>
  way === 'RECHARGE_TRANSFER' ? $t({ defaultMessage: '充值转账' }) : $t({ defaultMessage: '在线支付' });

/** Lets the user choose how to pay a recharge. */
export function RechargeWays({ way, canTransfer, amount, rate, onChange }: Props) {
  const rows = [
    canTransfer && {
      value: 'RECHARGE_TRANSFER' as const,
      tag: <Tag type="primary">{$t({ defaultMessage: '仅工作日09:00-20:00允许充值' })}</Tag>,
    },
    {
      value: 'ONLINE_PAY' as const,
      tag: <Tag type="alert">{$t({ defaultMessage: '手续费￥{fee}' }, { fee: rechargeFee(amount, rate) })}</Tag>,
    },
  ];
  return (
    <View role="radiogroup">
      {rows.map(
        (row) =>
          row && (
            <ListItem
              key={row.value}
              role="radio"
              aria-checked={row.value === way}
              title={
                <>
                  <Check checked={row.value === way} />
                  <Text size="h3" color="dark">
                    {wayName(row.value)}
                  </Text>
                </>
              }
              extra={row.tag}
              styles={{ title: styles.way }}
              onPress={() => onChange(row.value)}
            />
          ),
      )}
    </View>
  );
}

const styles = StyleSheet.create({ way: { alignItems: 'center', gap: whitespace } });
