import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { ActionFooter } from '#/components/button/ActionFooter';
import { useEdited } from '#/components/form/useEdited';
import { OrderExtraInfo } from '#/components/goods/OrderExtraInfo';
import { useLoad } from '#/components/hooks/useLoad';
import { Form } from '#/components/input/Form';
import { NumberInputItem } from '#/components/input/NumberInputItem';
import { VirtualList } from '#/components/list/VirtualList';
import { Card } from '#/components/page/Card';
import { Loaded } from '#/components/page/Loaded';
import { NoData } from '#/components/page/NoData';
import { WhiteSpace } from '#/components/page/WhiteSpace';
import { orNone } from '#/components/text/orNone';
import { Text } from '#/components/text/Text';
import { whitespace_lg, whitespace_sm } from '#/components/theme/themeTokens';
import { useSteps } from '#/documents/steps';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { moneyText } from '#/services/numbers/moneyText';
import { $t } from '#/services/text/intl';
import {
  businessDay,
  type CashierDepositLine,
  type CashierDepositOrder,
  isDepositPending,
  mayAuditDeposits,
  seesSystemMoney,
  withHandedIn,
} from '#/trade/till/deposit/cashierDeposit';
import { getOrder, readDepositLines } from '#/trade/till/deposit/cashierDepositService';
import { auditing, type OpenDeposit, saving, showDepositDone } from '#/trade/till/deposit/depositSteps';
import { Figures } from '#/trade/till/Figures';

export interface Params {
  order: CashierDepositOrder;
}

const Shift = ({ order }: Params) => (
  <OrderExtraInfo>
    <Text size="h3" color="#fff">
      {$t({ defaultMessage: '营业日：' })}
      {businessDay(order)}
    </Text>
    <Text size="h1" color="#fff" fontWeight="bold">
      {order.shiftTableUserName}
    </Text>
    <Text size="h4" color="#fff">
      {$t({ defaultMessage: '接班时间：' })}
      {orNone(order.shiftTableStart)}
    </Text>
    <Text size="h4" color="#fff">
      {$t({ defaultMessage: '交班时间：' })}
      {orNone(order.shiftTableEnd)}
    </Text>
    <Text size="h4" color="#fff">{`${order.branchNum}|${order.branchName}`}</Text>
  </OrderExtraInfo>
);

interface LineProps {
  line: CashierDepositLine;
  editable: boolean;
  onChange: (line: CashierDepositLine) => void;
}

const styles = StyleSheet.create({
  // The card has the insets of the row.
  field: { paddingLeft: 0, marginRight: -whitespace_lg },
  note: { paddingHorizontal: whitespace_lg, paddingVertical: whitespace_sm },
});

/** Shows the counted money for one means of payment. */
const DepositCard = ({ line, editable, onChange }: LineProps) => (
  <Card header={line.shiftTablePaymentType}>
    <NumberInputItem
      selectTextOnFocus
      styles={{ container: styles.field }}
      title={$t({ defaultMessage: '实收金额' })}
      aria-label={`${line.shiftTablePaymentType}${$t({ defaultMessage: '实收金额' })}`}
      precision={2}
      editable={editable}
      value={line.shiftTablePaymentMoney}
      onChangeText={(money) => onChange(withHandedIn(line, money ?? 0))}
    />
    {seesSystemMoney() && (
      <Figures
        of={[
          [$t({ defaultMessage: '差异金额' }), moneyText(line.shiftTablePaymentDiffMoney)],
          [$t({ defaultMessage: '系统金额' }), moneyText(line.shiftTablePaymentOriMoney)],
        ]}
      />
    )}
  </Card>
);

interface EditorProps extends Params {
  lines: CashierDepositLine[];
  /** The means of payment that are counted. Lines of other means are sent unchanged. */
  counted: ReadonlySet<string>;
  renew: () => void;
}

function DepositEditor({ order: opened, lines, counted, renew }: EditorProps) {
  const [details, setDetails, letGo] = useEdited(lines);
  const isPending = isDepositPending(opened);
  const editable = isPending && !mayAuditDeposits();
  const take = useSteps(renew);
  const deposit: OpenDeposit = { opened, order: { ...opened, details }, counted };
  const finish = () => {
    letGo();
    showDepositDone();
  };
  const shown = details.filter(({ shiftTablePaymentType }) => counted.has(shiftTablePaymentType));
  const button = (step: typeof saving, type: string) =>
    step.isOffered(deposit) && {
      text: step.text,
      type,
      disabled: !opened.shiftTableEnd,
      onPress: () => void take({ ...step, after: finish }, deposit),
    };
  return (
    <Form>
      <VirtualList
        data={shown}
        extraData={editable}
        keyExtractor={({ shiftTablePaymentType }) => shiftTablePaymentType}
        ListHeaderComponent={
          <>
            <WhiteSpace />
            <Shift order={opened} />
            {isPending && !editable && (
              <Text color="grey" style={styles.note}>
                {$t({ defaultMessage: '实收金额由收银员录入，审核人只核对' })}
              </Text>
            )}
          </>
        }
        ListEmptyComponent={<NoData />}
        renderItem={({ item: line }) => (
          <DepositCard
            line={line}
            editable={editable}
            onChange={(changed) =>
              setDetails((held) =>
                held.map((each) => (each.shiftTablePaymentType === line.shiftTablePaymentType ? changed : each)),
              )
            }
          />
        )}
      />
      {shown.length > 0 && (
        <ActionFooter
          left={null}
          actions={
            isPending
              ? [button(saving, 'warning'), button(auditing, 'primary')]
              : [{ text: $t({ defaultMessage: '已审核' }), type: 'primary', disabled: true }]
          }
        />
      )}
    </Form>
  );
}

/** Counts and audits the takings of a shift. */
function Deposit({ route }: ScreenProps<Params>) {
  const [order, setOrder] = useState(route.params.order);
  const found = useLoad(() => readDepositLines(order), [order]);
  /** Typed amounts stay until another user has audited the shift. */
  const renew = async () => {
    const now = await getOrder(order).catch(() => order);
    if (!isDepositPending(now)) setOrder(now);
  };
  return (
    <Loaded from={found}>
      {({ details, counted }) => (
        <DepositEditor
          key={order.shiftTableStatus}
          order={order}
          lines={details}
          counted={counted}
          renew={() => void renew()}
        />
      )}
    </Loaded>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'payment-counter/order',
  component: Deposit,
  options: { title: $t({ defaultMessage: '缴款录入' }) },
});
