import { twoDecimals } from '#/services/fund/money';
import { withYen } from '#/services/numbers/moneyText';
import { $t } from '#/services/text/intl';
import type { RefOrderInfo } from '#/trade/fund/contact/contactService';
import { TRANSFER_IN, TRANSFER_OUT } from '#/trade/fund/contact/documentParts';
import { REQUISITION } from '#/trade/fund/contact/fundDocument';

interface RelatedRow {
  label: string;
  money?: number;
  /** The kind of the document with this number, where it can be opened. */
  type?: string;
}

interface RelatedSection {
  title?: string;
  rows: RelatedRow[];
}

type Orders = RefOrderInfo['in_order_infos'];
const numbered = (title: string, type: string, orders: Orders): RelatedSection => ({
  title,
  rows: (orders ?? []).map(({ fid, money = 0 }) => ({ label: fid, money, type })),
});
const amount = (label: string, money = 0): RelatedSection => ({ rows: money ? [{ label, money }] : [] });

/** The documents of a transfer out: its requisitions, and what wasn't sent. */
const aroundTransferOut = (info: RefOrderInfo): RelatedSection[] => [
  numbered($t({ defaultMessage: '关联要货单' }), REQUISITION, info.request_order_infos),
  numbered($t({ defaultMessage: '其他关联调出单' }), TRANSFER_OUT, info.other_out_order_infos),
  amount($t({ defaultMessage: '要货-调出差额' }), info.difference_money),
];

/** The documents of a transfer in: the application, and what was sent and received. */
function aroundTransferIn({ inner_order_info: inner, out_order_info: out, in_order_infos }: RefOrderInfo) {
  const application: RelatedSection = {
    title: $t({ defaultMessage: '关联内部申请单' }),
    rows: inner?.fid
      ? [
          { label: inner.fid },
          { label: $t({ defaultMessage: '单据金额' }), money: inner.money ?? 0 },
          { label: $t({ defaultMessage: '批复金额' }), money: inner.other_money ?? 0 },
        ]
      : [],
  };
  return [
    application,
    numbered($t({ defaultMessage: '关联调出单' }), TRANSFER_OUT, out?.fid ? [out] : []),
    numbered($t({ defaultMessage: '关联调入单' }), TRANSFER_IN, in_order_infos),
    amount($t({ defaultMessage: '在途金额' }), out?.other_money),
  ];
}

export const relatedSections = (type: string, info: RefOrderInfo): RelatedSection[] =>
  (type === TRANSFER_IN ? aroundTransferIn : aroundTransferOut)(info).filter(({ rows }) => rows.length > 0);

/** "￥12.50", and "￥0" for nothing. */
export const shortMoney = (money: number | undefined): string => withYen(money ? twoDecimals(money) : 0, '￥');
