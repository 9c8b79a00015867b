import { useRef, useState } from 'react';
import { FlatList, StyleSheet, View } from 'react-native';
import { useLoad } from '#/components/hooks/useLoad';
import { useRequest } from '#/components/hooks/useRequest';
import { FooterInput } from '#/components/input/FooterInput';
import { Form } from '#/components/input/Form';
import { Loaded } from '#/components/page/Loaded';
import { NoData } from '#/components/page/NoData';
import { Text } from '#/components/text/Text';
import { bottom_border_color, whitespace, whitespace_lg, whitespace_xs } from '#/components/theme/themeTokens';
import { afterLook } from '#/documents/takeOnce';
import { addOrderMemo, getOrderMemoDetails, type OrderMemo } from '#/services/documents/orderMemoService';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';

export interface Params {
  /** The document's number. */
  id: string;
  branchNum: number;
}

/** Looks for the remark before it is sent again, so that it isn't stored twice. */
const addMemo = afterLook({
  name: 'orderMemo',
  call: addOrderMemo,
  look: async ({ orderMemoBillNo, orderMemoOperator: writer, orderMemoContext: text }) =>
    (await getOrderMemoDetails(orderMemoBillNo)).filter(
      ({ orderMemoOperator, orderMemoContext }) => orderMemoOperator === writer && orderMemoContext === text,
    ).length,
});

interface Props extends ScreenProps<Params> {
  memos: OrderMemo[];
}

/** The thread of remarks that several users add to a document, the latest at the end. */
function OrderMemoThread({ route, memos: loaded }: Props) {
  const { id, branchNum } = route.params;
  const userName = useSession(({ user }) => user.userName);
  const [memos, setMemos] = useState(loaded);
  const list = useRef<FlatList<OrderMemo>>(null);

  const add = async (memo: Parameters<typeof addMemo>[0]) => {
    const added = await addMemo(memo);
    return added ? [...memos, added] : getOrderMemoDetails(id);
  };
  const { run: send } = useRequest(add, {
    onSuccess(now) {
      setMemos(now);
      requestAnimationFrame(() => list.current?.scrollToEnd({ animated: true }));
    },
  });
  const submit = async (text: string) =>
    !!(await send({ branchNum, orderMemoBillNo: id, orderMemoOperator: userName, orderMemoContext: text }));

  return (
    <Form>
      <FlatList
        ref={list}
        data={memos}
        ListEmptyComponent={<NoData text={$t({ defaultMessage: '暂无数据~' })} />}
        keyExtractor={({ orderMemoTime }, index) => `${orderMemoTime}/${index}`}
        renderItem={({ item }) => (
          <View style={styles.memo}>
            <Text size="h3" color="primary" fontWeight="bold">
              {item.orderMemoOperator}
              <Text size="h4" color="light">
                {` · ${item.orderMemoTime}`}
              </Text>
            </Text>
            <Text size="h3" color="dark">
              {item.orderMemoContext}
            </Text>
          </View>
        )}
      />
      <FooterInput placeholder={$t({ defaultMessage: '输入备注' })} onSubmit={submit} />
    </Form>
  );
}

function OrderMemos(props: ScreenProps<Params>) {
  const { id } = props.route.params;
  const thread = useLoad(() => getOrderMemoDetails(id), [id]);
  return <Loaded from={thread}>{(memos) => <OrderMemoThread {...props} memos={memos} />}</Loaded>;
}

const styles = StyleSheet.create({
  memo: {
    gap: whitespace_xs,
    paddingVertical: whitespace,
    paddingHorizontal: whitespace_lg,
    backgroundColor: '#fff',
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: bottom_border_color,
  },
});

export const StackScreen = defineScreen({
  name: 'common/order-memo',
  component: OrderMemos,
  options: { title: $t({ defaultMessage: '附加备注' }) },
});
