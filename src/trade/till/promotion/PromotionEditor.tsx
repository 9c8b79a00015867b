import { useEffect } from 'react';
import { ActionFooter } from '#/components/button/ActionFooter';
import { FormPage } from '#/components/form/FormPage';
import type { FormGroup, FormRow } from '#/components/form/formRows';
import { useHeaderActions } from '#/components/header/useHeaderActions';
import { draftOf, useDocumentState } from '#/documents/documentStore';
import { savedAs } from '#/documents/resultPage';
import { SavedDocument } from '#/documents/SavedDocument';
import { useDocumentSubmit } from '#/documents/useDocumentSubmit';
import { useMenuSteps } from '#/documents/useMenuSteps';
import { navigate } from '#/services/navigation/rootNavigation';
import type { ScreenNavigation } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import type { Promotion } from '#/trade/till/promotion/promotion';
import { goodsList } from '#/trade/till/promotion/promotionGoods';
import type { PromotionDocument, PromotionKind } from '#/trade/till/promotion/promotionKind';
import { branchesRow, memberRows, timeRows } from '#/trade/till/promotion/promotionRows';
import { promotionSteps, showPromotionDone } from '#/trade/till/promotion/promotionSteps';

interface Props<Order extends Promotion> {
  navigation: ScreenNavigation;
  kind: PromotionKind<Order>;
  /** The number of a saved promotion without an audit. */
  id?: string;
}

/** Creates a promotion, or changes one without an audit. */
export function PromotionEditor<Order extends Promotion>({ id, ...props }: Props<Order>) {
  if (id === undefined) return <PlannedPromotion {...props} />;
  return (
    <SavedDocument opening={() => props.kind.opening(id)}>
      {(promotion) => <Editor {...props} promotion={promotion} />}
    </SavedDocument>
  );
}

function PlannedPromotion<Order extends Promotion>({ kind, navigation }: Omit<Props<Order>, 'id'>) {
  const promotion = draftOf(kind.slice);
  const isBegun = useDocumentState(promotion, ({ order }) => !!order.dateFrom);
  useEffect(() => {
    if (!isBegun) kind.begin();
  }, [kind, isBegun]);
  return isBegun && <Editor kind={kind} navigation={navigation} promotion={promotion} />;
}

interface EditorProps<Order extends Promotion> extends Omit<Props<Order>, 'id'> {
  promotion: PromotionDocument<Order>;
}

function Editor<Order extends Promotion>({ kind, navigation, promotion }: EditorProps<Order>) {
  const order = useDocumentState(promotion, (state) => state.order);
  const menuStep = useMenuSteps(promotion);
  const remove = promotion.key !== undefined && menuStep(promotionSteps(kind).remove, order);
  useHeaderActions(navigation, remove ? [remove] : []);

  const submit = useDocumentSubmit(kind.saved, promotion, (saved) =>
    showPromotionDone(kind, {
      document: savedAs(promotion, saved, (id) =>
        navigate(`retail/${kind.folder}/${saved.how.audit ? 'detail' : 'edit'}`, { id }),
      ),
      clear: saved.clear,
    }),
  );

  // The promotion may have been audited since its number was stored.
  const isPending = order.state === 'CREATED';
  const excepts = kind.excepts(order);
  const count = order[goodsList(kind, order)].length;
  const goods: FormRow<Order> = {
    type: 'link',
    title: excepts ? $t({ defaultMessage: '设置例外商品' }) : $t({ defaultMessage: '设置商品' }),
    text: count ? $t({ defaultMessage: '{count}种' }, { count }) : undefined,
    async open() {
      navigate(`retail/${kind.folder}/${excepts ? 'extract-goods' : 'add-goods'}`, { doc: promotion.key });
      return undefined;
    },
  };
  const groups: FormGroup<Order>[] = [
    { rows: [...kind.rows(order), goods] },
    { title: $t({ defaultMessage: '促销时间' }), rows: [...timeRows(order), ...(kind.timeRows?.(order) ?? [])] },
    { title: $t({ defaultMessage: '参与范围' }), rows: [branchesRow(order)] },
    { title: $t({ defaultMessage: '会员' }), rows: [...memberRows(order), ...(kind.memberRows?.(order) ?? [])] },
    { title: $t({ defaultMessage: '其他' }), rows: kind.otherRows?.(order) ?? [] },
  ];

  return (
    <FormPage
      draft={order}
      onChange={(change) => promotion.set({ order: change(promotion.get().order) })}
      groups={groups}
      readOnly={!isPending}
    >
      <ActionFooter
        left={null}
        actions={[
          {
            text: $t({ defaultMessage: '保存' }),
            type: 'warning',
            disabled: !isPending || !kind.may('编辑'),
            onPress: () => void submit({ audit: false }),
          },
          {
            text: $t({ defaultMessage: '审核' }),
            type: 'primary',
            // An audit saves first, so it needs both rights.
            disabled: !isPending || !kind.may('编辑') || !kind.may('审核'),
            onPress: () => void submit({ audit: true }),
          },
        ]}
      />
    </FormPage>
  );
}
