import { useState } from 'react';
import { GoodsView } from '#/components/goods/GoodsView';
import { useLoad } from '#/components/hooks/useLoad';
import { useUnitsByGoods } from '#/components/hooks/useUnitsByGoods';
import { InputItem } from '#/components/input/InputItem';
import { ListItem } from '#/components/list/ListItem';
import { Money } from '#/components/money/Money';
import { Modal } from '#/components/overlay/Modal';
import { Loaded } from '#/components/page/Loaded';
import { Text } from '#/components/text/Text';
import { AS_PRICE, LineEditor } from '#/documents/LineEditor';
import { giftField, unitChoice } from '#/documents/lineFields';
import { useDocument } from '#/documents/openDocument';
import { bookedMoney } from '#/services/documents/lineMoney';
import { useLineEdit } from '#/services/documents/useLineEdit';
import type { ScreenProps } from '#/services/navigation/screenDefinition';
import { may } from '#/services/rights/may';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { addedPhotos, ClaimPhotos } from '#/trade/wholesale/claim/ClaimPhotos';
import {
  CLAIM_PRICE,
  forgetPhoto,
  isApproved,
  isMaking,
  saveClaimLine,
  useClaimOrder,
} from '#/trade/wholesale/claim/claim';
import { type ClaimLine, claimSlice, type WhsInnerOrder } from '#/trade/wholesale/claim/claimDraft';
import { goodsOfClaimLine } from '#/trade/wholesale/claim/claimGoods';
import { approvedLine, claimedAs, lineProblem, soldPriceText } from '#/trade/wholesale/claim/claimRules';
import { ProductionDate } from '#/trade/wholesale/ProductionDate';
import type { WholesaleGoods } from '#/trade/wholesale/wholesaleLines';

const MEMO = 125;

/** Returns the values that the editor starts with. For an approved application these are the approved ones. */
function startOf(line: ClaimLine, order: WhsInnerOrder): ClaimLine {
  const counted = isApproved(order) ? approvedLine(line) : line;
  return { ...counted, itemPresentUnit: line.itemPresentUnit || line.itemUseUnit };
}

/** The parameters of the editor. */
export interface ClaimLineParams {
  item: ClaimLine;
  /** The key of a saved application; undefined for the unfinished one. */
  doc: string | undefined;
}

/** The editor for a returned product, with quantity and reason. It reads the current record of the goods. */
export function ClaimLineScreen(props: ScreenProps<ClaimLineParams>) {
  const claim = useDocument(claimSlice);
  const { item } = props.route.params;
  const goods = useLoad(async () => {
    const found = await goodsOfClaimLine(claim.get().order, item);
    if (!found) throw new Error($t({ defaultMessage: '查询商品异常，请稍后再试' }));
    return found;
  }, [claim, item]);
  return <Loaded from={goods}>{(found) => <Editor {...props} goods={found} />}</Loaded>;
}

function Editor({ navigation, route, goods }: ScreenProps<ClaimLineParams> & { goods: WholesaleGoods }) {
  const { item } = route.params;
  const claim = useDocument(claimSlice);
  const order = useClaimOrder(claim);
  const enableAssistUnit = useSession(({ setting }) => setting.enableAssistUnit);
  const editable = isMaking(order);
  const seesPrices = may(CLAIM_PRICE);
  const [opened] = useState(() => startOf(item, order));
  const { line, setLine, change, problem: quantityProblem } = useLineEdit(opened, claimedAs(opened, goods));
  const [photos, setPhotos] = useState(item.images ?? []);

  const { itemNum, itemLotNumber } = line;
  const units = useUnitsByGoods(goods, { itemNum, itemLotNumber, enableAssistUnit });

  const confirmLine = () => {
    const problem = quantityProblem ?? lineProblem(line);
    if (problem) return Modal.error(problem);
    // Editing a line of a sale also ticks it.
    const isTicked = line.isTicked === undefined ? undefined : true;
    saveClaimLine(claim, { ...line, images: photos, isTicked });
    navigation.goBack();
  };

  return (
    <LineEditor
      head={
        <GoodsView
          itemName={item.itemName}
          itemSpec={goods.itemSpec ?? ''}
          posImageDTOS={goods.posImageDTOS}
          numberOfLines={2}
          bordered={false}
          extra={[
            !!itemLotNumber && $t({ defaultMessage: '批次：{lot}' }, { lot: itemLotNumber }),
            soldPriceText(line),
          ]}
        />
      }
      fields={[
        {
          title: isApproved(order) ? $t({ defaultMessage: '数量' }) : $t({ defaultMessage: '申请数量' }),
          value: line.itemUseQty,
          onChange: change.useQty,
          editable,
          extra: unitChoice(line, change, units, editable),
        },
        seesPrices && {
          title: $t({ defaultMessage: '单价' }),
          value: line.itemUsePrice,
          onChange: change.usePrice,
          ...AS_PRICE,
          editable,
          extra: $t({ defaultMessage: '元' }),
        },
        giftField(line, change, units, editable),
      ]}
      beside={
        <Text size="h3" color="dark">
          {$t({ defaultMessage: '总额：' })}
          <Money price={bookedMoney(line)} authority={CLAIM_PRICE} />
        </Text>
      }
      entered={[line, addedPhotos(photos, item.images)]}
      onConfirm={editable ? confirmLine : undefined}
    >
      <ProductionDate
        value={line.innerOrderDetailProductingDate}
        onChange={
          editable
            ? (innerOrderDetailProductingDate) => setLine({ ...line, innerOrderDetailProductingDate })
            : undefined
        }
      />
      <ClaimPhotos
        photos={photos}
        subject={{ ...item, branchNum: order.branchNum, innerOrderFid: order.innerOrderFid }}
        editable={editable}
        setPhotos={setPhotos}
        onRemoved={(gone) => forgetPhoto(claim, gone)}
      />
      {editable ? (
        <InputItem
          title={$t({ defaultMessage: '申请备注' })}
          placeholder={$t({ defaultMessage: '请填写备注' })}
          maxLength={MEMO}
          value={line.itemMemo ?? ''}
          onChangeText={(itemMemo) => setLine({ ...line, itemMemo })}
        />
      ) : (
        <ListItem title={$t({ defaultMessage: '申请备注' })} extra={line.itemMemo} />
      )}
      {!!item.itemApproveMemo && <ListItem title={$t({ defaultMessage: '批复备注' })} extra={item.itemApproveMemo} />}
    </LineEditor>
  );
}
