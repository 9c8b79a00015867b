import dayjs from 'dayjs';
import { useMemo, useState } from 'react';
import { FormFields } from '#/components/form/FormFields';
import { type FormGroup, picked } from '#/components/form/formRows';
import { useLoad } from '#/components/hooks/useLoad';
import { useRequest } from '#/components/hooks/useRequest';
import { tellFailure } from '#/components/overlay/tellFailure';
import { type BranchName, pickBranch, pickCategories, pickOption } from '#/components/picker/pickers';
import { isAllowed } from '#/components/session/isAllowed';
import { createRecord, draftOf } from '#/documents/documentStore';
import { HeaderForm } from '#/documents/HeaderForm';
import { showResult } from '#/documents/resultPage';
import { useDocumentSubmit } from '#/documents/useDocumentSubmit';
import { getAllBranches } from '#/services/branch/branches';
import { openBranches } from '#/services/branch/receivingBranches';
import { getItemFlags } from '#/services/goods/goodsService';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen } from '#/services/navigation/screenDefinition';
import type { BranchRecord } from '#/services/session/basicData';
import { getSession, useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { type AutomaticRequisition, automaticRequisitionKind } from '#/trade/requisition/automaticRequisition';
import { cartSlice } from '#/trade/requisition/cart';
import { type GuideForm, proposeRequisition, Rule, Scope } from '#/trade/requisition/guide';
import { readBatches } from '#/trade/requisition/newRequisition';

/** Returns the user's open branches with the centres that supply them. */
async function findBranches(keywords: string): Promise<BranchRecord[]> {
  const own = openBranches(keywords);
  return own.length ? getAllBranches({ branchNums: own.map(({ branchNum }) => branchNum).join(',') }) : [];
}

const newForm = (): GuideForm => {
  const { branchNum, branchName, centerBranchNum } = getSession().user;
  const today = dayjs().format('YYYY-MM-DD');
  return {
    branchNum,
    branchName,
    outBranchNum: centerBranchNum,
    isAutomatic: false,
    scope: Scope.all,
    categories: [],
    dateFrom: dayjs().subtract(7, 'day').format('YYYY-MM-DD'),
    dateTo: today,
    rule: Rule.suggested,
    numday: '',
  };
};

const scopes = () => [
  { value: Scope.all, label: $t({ defaultMessage: '全部商品' }) },
  { value: Scope.categories, label: $t({ defaultMessage: '指定类别' }) },
  { value: Scope.template, label: $t({ defaultMessage: '商品查询模板' }) },
  { value: Scope.notRequested, label: $t({ defaultMessage: '多天未要货' }) },
  { value: Scope.sold, label: $t({ defaultMessage: '时段内有销售' }) },
  { value: Scope.created, label: $t({ defaultMessage: '时段内新建' }) },
];
const rules = () => [
  { value: Rule.suggested, label: $t({ defaultMessage: '系统建议量' }) },
  { value: Rule.fixed, label: $t({ defaultMessage: '固定数量' }) },
  { value: Rule.soldInDays, label: $t({ defaultMessage: '近几天销量' }) },
  { value: Rule.soldInMonths, label: $t({ defaultMessage: '近几月月均销量' }) },
  { value: Rule.soldADay, label: $t({ defaultMessage: '近几天日均销量' }) },
];

/** Returns the rows for the choice of goods and their quantities. */
function rowsOf(form: GuideForm, batches: { id: number; name: string }[]): FormGroup<GuideForm>[] {
  const { scope, rule } = form;
  const hasDates = scope === Scope.sold || scope === Scope.created;
  const shop: FormGroup<GuideForm> = {
    rows: [
      {
        type: 'choice',
        title: $t({ defaultMessage: '要货门店' }),
        text: form.branchName,
        open: () =>
          picked(pickBranch<BranchName & BranchRecord>({ fetch: findBranches }), (_, branch) => ({
            branchNum: branch.branchNum,
            branchName: branch.branchName,
            outBranchNum: branch.centerBranchNum,
            requestBatchId: undefined,
          })),
      },
      { type: 'switch', title: $t({ defaultMessage: '自动生成要货单' }), field: 'isAutomatic' },
    ],
  };
  if (form.isAutomatic) return [shop];
  return [
    shop,
    {
      rows: [
        {
          type: 'options',
          title: $t({ defaultMessage: '要货周期' }),
          visible: batches.length > 0,
          value: form.requestBatchId ?? -1,
          follow: (_, id) => ({ requestBatchId: id === -1 ? undefined : Number(id) }),
          options: [
            { value: -1, label: $t({ defaultMessage: '不选择' }) },
            ...batches.map(({ id, name }) => ({ value: id, label: name })),
          ],
        },
        { type: 'options', title: $t({ defaultMessage: '商品范围' }), field: 'scope', options: scopes() },
        {
          type: 'choice',
          title: $t({ defaultMessage: '商品类别' }),
          visible: scope === Scope.categories,
          text: form.categories.length ? $t({ defaultMessage: '已选{count}' }, { count: form.categories.length }) : '',
          open: () =>
            picked(pickCategories({ value: form.categories }), (_, chosen) => ({
              categories: chosen.map(({ categoryCode }) => categoryCode),
            })),
        },
        {
          type: 'choice',
          title: $t({ defaultMessage: '查询模版' }),
          visible: scope === Scope.template,
          text: form.flag?.label,
          open: () =>
            picked(
              pickOption({
                title: $t({ defaultMessage: '选择查询模版' }),
                value: form.flag,
                fetch: async () =>
                  (await getItemFlags()).map(({ itemFlagNum, itemFlagName = '' }) => ({
                    value: Number(itemFlagNum),
                    label: itemFlagName,
                  })),
              }),
              (_, flag) => ({ flag }),
            ),
        },
        {
          type: 'number',
          title: $t({ defaultMessage: '未要货天数' }),
          visible: scope === Scope.notRequested,
          field: 'dayUnRequest',
          precision: 0,
          emptyAs: 'nothing',
        },
        { type: 'date', title: $t({ defaultMessage: '开始日期' }), visible: hasDates, field: 'dateFrom' },
        { type: 'date', title: $t({ defaultMessage: '结束日期' }), visible: hasDates, field: 'dateTo' },
        { type: 'options', title: $t({ defaultMessage: '要货规则' }), field: 'rule', options: rules() },
        {
          type: 'number',
          title: $t({ defaultMessage: '要货数量' }),
          visible: rule === Rule.fixed,
          field: 'requestUseQty',
          emptyAs: 'nothing',
        },
        {
          type: 'text',
          title: rule === Rule.soldInMonths ? $t({ defaultMessage: '月数' }) : $t({ defaultMessage: '天数' }),
          visible: rule !== Rule.fixed && rule !== Rule.suggested,
          field: 'numday',
        },
        {
          type: 'number',
          title: $t({ defaultMessage: '门店库存不高于' }),
          visible: rule !== Rule.fixed && rule !== Rule.suggested && scope !== Scope.sold,
          field: 'requestBranchInventory',
          emptyAs: 'nothing',
        },
      ],
    },
  ];
}

const unfinished = { slice: cartSlice, goOn: () => navigate('vio/replenishment/cart') };

/** Orders by rule. The back office proposes the goods and their quantities, or makes the whole requisition. */
function ReplenishGuide() {
  const [form, setForm] = useState(newForm);
  const usesBatches = useSession(({ setting }) => setting.branchEnableRequestBatch);
  const { branchNum } = form;
  const { data: batches = [] } = useLoad(
    async () => (usesBatches ? readBatches(branchNum) : []),
    [usesBatches, branchNum],
    { onError: tellFailure },
  );
  const cart = draftOf(cartSlice);

  const { run: propose } = useRequest(proposeRequisition, {
    onSuccess: (proposed) => {
      cart.set(proposed);
      navigate('vio/replenishment/cart');
    },
  });
  const { outBranchNum } = form;
  const automatic = useMemo(
    () => createRecord<AutomaticRequisition>({ branchNum, outBranchNum }),
    [branchNum, outBranchNum],
  );
  const make = useDocumentSubmit(automaticRequisitionKind, automatic, ({ number, clear }) => {
    clear();
    showResult({
      title: $t({ defaultMessage: '要货单已生成' }),
      message: number,
      again: number
        ? { text: $t({ defaultMessage: '查看要货单' }), route: 'vio/request-orders/order', params: { id: number } }
        : { text: $t({ defaultMessage: '查看要货单' }), route: 'vio/request-orders/orders' },
    });
  });
  const start = () => {
    if (!form.isAutomatic) void propose(form);
    else if (isAllowed('要货单制单')) void make({ audit: false });
  };
  return (
    <HeaderForm
      isComplete={!!branchNum}
      action={$t({ defaultMessage: '生成要货单' })}
      onStart={start}
      // A requisition made by the back office doesn't change the cart.
      unfinished={form.isAutomatic ? undefined : unfinished}
    >
      <FormFields draft={form} onChange={setForm} groups={rowsOf(form, batches)} />
    </HeaderForm>
  );
}

export const StackScreen = defineScreen({
  name: 'vio/replenish-guide/guide',
  component: ReplenishGuide,
  options: { title: $t({ defaultMessage: '补货向导' }) },
});
