import { useEffect, useEffectEvent, useState } from 'react';
import { ActionFooter } from '#/components/button/ActionFooter';
import { Form } from '#/components/input/Form';
import { NumberInputItem } from '#/components/input/NumberInputItem';
import { List } from '#/components/list/List';
import { Modal } from '#/components/overlay/Modal';
import { Tabs } from '#/components/page/Tabs';
import { type Step, useSteps } from '#/documents/steps';
import { closeScreen } from '#/services/navigation/closeScreen';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { GoodsDetail } from '#/trade/till/priceTag/GoodsDetail';
import { askForTags, draftedTags, type PriceTagLine } from '#/trade/till/priceTag/priceTagDraft';
import { mayUseTags } from '#/trade/till/priceTag/priceTagRequest';
import { type PriceTagJob, printPriceTags } from '#/trade/till/priceTag/printPriceTags';

export interface Params {
  item: PriceTagLine;
  /** Tells the user if tags of this product were already requested. */
  checkGoods?: boolean;
}

const printing: Step<PriceTagJob> = {
  get text() {
    return $t({ defaultMessage: '打印价签' });
  },
  isOffered: () => mayUseTags('价签打印-查询'),
  act: printPriceTags,
};

/** Prints the tags of one product, or requests them. */
function PriceTagDetail({ navigation, route }: ScreenProps<Params>) {
  const { item: line, checkGoods } = route.params;
  const { branchNum, branchName, centerBranchNum } = useSession(({ user }) => user);
  const [copies, setCopies] = useState(() => draftedTags(line)?.itemAmount || 1);
  const take = useSteps(() => {});

  const warn = useEffectEvent(() => {
    const drafted = checkGoods && draftedTags(line);
    if (!drafted) return;
    const { itemName, itemAmount } = drafted;
    Modal.alert(
      $t({ defaultMessage: '提示' }),
      $t({ defaultMessage: '商品[{itemName}]重复，申请打印数量[{itemAmount}]' }, { itemName, itemAmount }),
    );
  });
  useEffect(() => warn(), []);

  const confirm = () => {
    askForTags(line, copies);
    closeScreen(navigation, route);
  };
  const job: PriceTagJob = { branchNum, branchName, tags: [{ ...line, copies }], mostOfOlder: 10 };
  return (
    <Form>
      <Tabs tabs={[{ title: $t({ defaultMessage: '打印数量' }) }, { title: $t({ defaultMessage: '商品详情' }) }]}>
        <List>
          <NumberInputItem
            selectTextOnFocus
            title={$t({ defaultMessage: '数量' })}
            precision={0}
            enableNegative={false}
            value={copies}
            onChangeText={(typed) => setCopies(typed ?? 0)}
          />
        </List>
        <GoodsDetail
          itemNum={line.itemNum}
          itemGradeNum={line.itemGradeNum}
          branchNum={branchNum}
          centerBranchNum={centerBranchNum}
        />
      </Tabs>
      <ActionFooter
        left={null}
        actions={[
          {
            text: printing.text,
            type: 'warning',
            disabled: !printing.isOffered(job),
            onPress: () => void take(printing, job),
          },
          { text: $t({ defaultMessage: '确定' }), type: 'primary', onPress: confirm },
        ]}
      />
    </Form>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'retail/pos-price-tag/detail',
  component: PriceTagDetail,
  options: ({ route }) => ({ title: route.params?.item?.itemName ?? '' }),
});
