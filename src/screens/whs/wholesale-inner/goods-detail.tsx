import { useState } from 'react';
import { InputItem } from '#/components/input/InputItem';
import { ListItem } from '#/components/list/ListItem';
import { Modal } from '#/components/overlay/Modal';
import { PickItem } from '#/components/picker/PickItem';
import { pickLot } from '#/components/picker/pickers';
import { useDocumentState } from '#/documents/documentStore';
import { InfoCard } from '#/documents/InfoCard';
import { AS_PRICE, LineEditor } from '#/documents/LineEditor';
import { useDocument } from '#/documents/openDocument';
import { bookedMoney } from '#/services/documents/lineMoney';
import { quantityIn, titleIn } from '#/services/documents/quantityText';
import { useLineEdit } from '#/services/documents/useLineEdit';
import { isLotItem } from '#/services/goods/isLotItem';
import type { StockLot } from '#/services/goods/records';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { may } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { forgetAnsweredPhoto, saveAnsweredLine } from '#/trade/wholesale/claim/answer';
import { answerSlice } from '#/trade/wholesale/claim/answerDraft';
import { addedPhotos, ClaimPhotos } from '#/trade/wholesale/claim/ClaimPhotos';
import { CLAIM_PRICE, isWaiting } from '#/trade/wholesale/claim/claim';
import { decided, decisionOn, decisionProblem } from '#/trade/wholesale/claim/lineDecision';
import type { AnsweredLine } from '#/trade/wholesale/claim/whsInnerOrderService';
import { ProductionDate } from '#/trade/wholesale/ProductionDate';
import { upTo } from '#/trade/wholesale/wholesaleQuantityRules';

export interface Params {
  goods: AnsweredLine;
  /** The application of the line. */
  doc: string | undefined;
}

const MEMO = 125;

/** Edits the decision about one line of an application. */
function LineDecision({ navigation, route }: ScreenProps<Params>) {
  const { goods } = route.params;
  const answer = useDocument(answerSlice);
  const order = useDocumentState(answer, (state) => state.order);
  const editable = isWaiting(order);
  const seesPrices = may(CLAIM_PRICE);
  const { itemNum, itemCostMode, branchNum = order.branchNum, innerOrderDetailUseUnit: useUnit } = goods;

  const [opened] = useState(() => decisionOn(goods));
  const {
    line,
    setLine,
    change,
    problem: quantityProblem,
  } = useLineEdit(opened, {
    kind: 'claim',
    follow: upTo(goods.innerOrderDetailQty),
  });
  const [photos, setPhotos] = useState(goods.images ?? []);
  const [memo, setMemo] = useState(goods.innerOrderDetailApproveMemo ?? '');

  const confirmLine = () => {
    const problem = quantityProblem ?? decisionProblem(goods, line);
    if (problem) return Modal.error(problem);
    saveAnsweredLine(answer, { ...decided(goods, line), innerOrderDetailApproveMemo: memo, images: photos });
    navigation.goBack();
  };
  const setLot = ({ lotNumber, lotProducingDate, storehouseNum }: Partial<StockLot>) =>
    setLine({ ...line, itemLotNumber: lotNumber, itemProductDate: lotProducingDate, storehouseNum });

  const hasGift = !!goods.innerOrderDetailPresentUseQty;
  return (
    <LineEditor
      head={
        <InfoCard
          title={goods.innerOrderDetailName}
          facts={[
            [$t({ defaultMessage: '申请数量' }), quantityIn(goods.innerOrderDetailUseQty, useUnit)],
            hasGift && [
              $t({ defaultMessage: '赠品申请数量' }),
              quantityIn(goods.innerOrderDetailPresentUseQty, goods.innerOrderDetailPresentUnit),
            ],
            !!goods.innerOrderDetailMemo && [$t({ defaultMessage: '申请备注' }), goods.innerOrderDetailMemo],
          ]}
        />
      }
      fields={[
        {
          title: titleIn($t({ defaultMessage: '批复数量' }), useUnit),
          value: line.itemUseQty,
          onChange: change.useQty,
          required: true,
          editable,
        },
        {
          title: titleIn($t({ defaultMessage: '批复基本数量' }), line.itemUnit),
          value: line.itemQty,
          onChange: change.qty,
          required: true,
          editable,
        },
        seesPrices && {
          title: $t({ defaultMessage: '单价(元)' }),
          value: line.itemUsePrice,
          onChange: change.usePrice,
          ...AS_PRICE,
          editable,
        },
        seesPrices && {
          title: $t({ defaultMessage: '金额(元)' }),
          value: bookedMoney(line),
          onChange: change.money,
          precision: 2,
          editable,
        },
        hasGift && {
          title: titleIn($t({ defaultMessage: '赠品批复数量' }), goods.innerOrderDetailPresentUnit),
          value: line.itemPresentUseQty ?? 0,
          onChange: change.presentUseQty,
          editable,
        },
      ]}
      entered={[line, memo, addedPhotos(photos, goods.images)]}
      onConfirm={editable ? confirmLine : undefined}
    >
      {isLotItem({ itemCostMode, branchNum }) && (
        <PickItem
          title={$t({ defaultMessage: '选择批次' })}
          extra={line.itemLotNumber}
          disabled={!editable}
          pick={() => pickLot({ itemNum, branchNum, noNewLot: true })}
          onChange={setLot}
        />
      )}
      {(editable || !!line.itemProductDate) && (
        <ProductionDate
          value={line.itemProductDate}
          onChange={editable ? (itemProductDate) => setLine({ ...line, itemProductDate }) : undefined}
        />
      )}
      <ClaimPhotos
        photos={photos}
        subject={{
          itemNum,
          itemName: goods.innerOrderDetailName,
          branchNum: order.branchNum,
          innerOrderFid: order.innerOrderFid,
        }}
        editable={editable}
        setPhotos={setPhotos}
        onRemoved={(gone) => forgetAnsweredPhoto(answer, gone)}
      />
      {editable && (
        <InputItem
          title={$t({ defaultMessage: '批复备注' })}
          placeholder={$t({ defaultMessage: '填写批复备注' })}
          maxLength={MEMO}
          value={memo}
          onChangeText={setMemo}
        />
      )}
      {!editable && !!memo && <ListItem title={$t({ defaultMessage: '批复备注' })} extra={memo} />}
    </LineEditor>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'whs/wholesale-inner/goods-detail',
  component: LineDecision,
  options: { title: $t({ defaultMessage: '商品详情' }) },
});
