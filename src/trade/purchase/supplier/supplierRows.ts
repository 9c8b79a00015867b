import type { FormGroup, FormRow } from '#/components/form/formRows';
import { $t } from '#/services/text/intl';
import { wordOptions } from '#/services/text/storedWords';
import type { SupplierRecord } from '#/trade/purchase/supplier/supplier';

const METHODS = ['购销', '联营', '代销'];
const SETTLEMENT_TYPES = ['临时指定', '指定日期', '指定周期'];
const SETTLEMENT_MODELS = ['所属门店结算', '总部结算'];

const BELOW_MINIMUM_ASKS = 1;

/** Adds the current value to the options, as suppliers from other systems may have others. */
const including = (names: string[], value?: string) => wordOptions([...new Set([...names, ...(value ? [value] : [])])]);

const text = (
  field: 'supplierPin' | 'supplierLinkman' | 'supplierAddr' | 'supplierMemo',
  title: string,
): FormRow<SupplierRecord> => ({ type: 'text', title, field, maxLength: 100 });

/** Returns the form of a supplier. `chooseType` opens the types and changes the record itself. */
export const supplierGroups = (
  supplier: SupplierRecord,
  chooseType: () => Promise<unknown>,
): FormGroup<SupplierRecord>[] => [
  {
    title: $t({ defaultMessage: '基本信息' }),
    rows: [
      { type: 'text', title: $t({ defaultMessage: '名称' }), field: 'supplierName', required: true, maxLength: 50 },
      {
        type: 'choice',
        title: $t({ defaultMessage: '类型' }),
        text: supplier.supplierKind,
        open: async () => {
          await chooseType();
          return undefined;
        },
      },
      { type: 'text', title: $t({ defaultMessage: '代码' }), field: 'supplierCode', required: true, maxLength: 20 },
      text('supplierPin', $t({ defaultMessage: '速记码' })),
      {
        type: 'options',
        title: $t({ defaultMessage: '经营方式' }),
        field: 'supplierMethod',
        options: including(METHODS, supplier.supplierMethod),
      },
    ],
  },
  {
    title: $t({ defaultMessage: '联系方式' }),
    rows: [
      text('supplierLinkman', $t({ defaultMessage: '联系人' })),
      {
        type: 'text',
        title: $t({ defaultMessage: '联系电话' }),
        field: 'supplierLinktel',
        maxLength: 20,
        keyboard: 'phone-pad',
      },
      text('supplierAddr', $t({ defaultMessage: '地址' })),
    ],
  },
  {
    title: $t({ defaultMessage: '结算' }),
    rows: [
      {
        type: 'options',
        title: $t({ defaultMessage: '结算方式' }),
        field: 'supplierSettlementType',
        options: including(SETTLEMENT_TYPES, supplier.supplierSettlementType),
      },
      {
        type: 'text',
        title: $t({ defaultMessage: '结算日期' }),
        placeholder: $t({ defaultMessage: '每月几号，多个用逗号隔开' }),
        field: 'supplierSettleDays',
        // Chinese keyboards type a full-width comma.
        follow: (_, days) => ({ supplierSettleDays: days.replaceAll('，', ',') }),
      },
      {
        type: 'number',
        title: $t({ defaultMessage: '结算周期' }),
        field: 'supplierSettlePeriod',
        precision: 0,
        unit: $t({ defaultMessage: '天' }),
      },
      {
        type: 'options',
        title: $t({ defaultMessage: '结算模式' }),
        field: 'supplierSettlementModel',
        options: including(SETTLEMENT_MODELS, supplier.supplierSettlementModel),
      },
    ],
  },
  {
    title: $t({ defaultMessage: '订货' }),
    rows: [
      {
        type: 'number',
        title: $t({ defaultMessage: '最小订货金额' }),
        field: 'supplierMinOrderMoney',
        precision: 2,
        unit: $t({ defaultMessage: '元' }),
      },
      {
        type: 'switch',
        title: $t({ defaultMessage: '不足时提醒' }),
        value: supplier.supplierMinMoneyType === BELOW_MINIMUM_ASKS,
        follow: (_, asks) => ({ supplierMinMoneyType: asks ? BELOW_MINIMUM_ASKS : 0 }),
      },
      { type: 'switch', title: $t({ defaultMessage: '共享供应商' }), field: 'supplierShared' },
      { type: 'switch', title: $t({ defaultMessage: '区域门店' }), field: 'areaBranch' },
      text('supplierMemo', $t({ defaultMessage: '备注' })),
    ],
  },
];
