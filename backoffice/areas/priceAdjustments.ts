import { cents } from '../amounts';
import { answers, area, takes } from '../area';
import { asSent } from '../documentFields';
import { documentKind } from '../documentKind';
import type { Fields } from '../documents';
import { inTurn, isSupplied } from '../seed/documents';

const adjustments = documentKind('priceAdjustment', {
  series: 'TJ',
  rights: { make: '供应商商品调价编辑', audit: '供应商商品调价审核' },
  branches: ['branchNum'],
  trade: 'Purchase',
  wire: { lines: 'supplierAdjustmentDetails' },
  fields: [
    ...['appliedBranchs', 'images', 'supplierAdjustmentEffectiveDate'],
    ...['supplierAdjustmentLastEditTime', 'supplierAdjustmentLastEditor', 'supplierAdjustmentStatus'],
    ...['supplierAgreementNo', 'supplierName', 'supplierNum', 'totalCount', 'totalMoney', 'userDTO'],
  ],
  filters: { state: ({ orderState }, wanted) => String(orderState) === wanted, supplierNum: true },
  goods: isSupplied,
  header: ({ between }, sample) => {
    const { branchNum } = inTurn(sample);
    // Shops agree on prices for themselves, others for all branches or for a shop.
    const isForShop = branchNum === 11 || sample.step % 2 === 1;
    return {
      supplierNum: between(101, 108),
      appliedBranchs: isForShop ? [{ branchNum: 11, branchName: '人民路店' }] : [],
      branchNum,
      supplierAgreementNo: '',
      supplierAdjustmentStatus: 0,
      supplierAdjustmentEffectiveDate: `${sample.date(sample.waits ? sample.days + 1 : 1)} 00:00:00`,
    };
  },
  // The goods already cost what was adjusted earlier.
  line: ({ itemPrice, itemUseRate }, { index, waits }) => {
    const other = cents(itemPrice * (index % 2 ? 0.95 : 1.05));
    const [oldPrice, newPrice] = waits ? [itemPrice, other] : [other, itemPrice];
    return {
      adjustmentDetailOriCostPrice: oldPrice,
      adjustmentDetailCostPrice: newPrice,
      adjustmentDetailUsePrice: cents(newPrice * itemUseRate),
      adjustmentDetailMemo: '',
      defaultSupplierSelectCase: false,
    };
  },
});

/** New prices are no money. */
const MONEY = ['orderTotalMoney', 'totalMoney'];

/** Stores an adjustment. Orders use the agreed price from its first day on. */
const save = takes(adjustments.save.fields, (incoming, world) => {
  const saved: Fields = adjustments.save(incoming, world);
  const { orderState, supplierAdjustmentEffectiveDate: from, supplierAdjustmentDetails: lines } = saved;
  if (orderState === 2 && from <= world.time())
    for (const { itemNum, adjustmentDetailCostPrice: storeItemSupplierCost } of lines)
      Object.assign(world.goods.find((item) => item.itemNum === itemNum)!, { storeItemSupplierCost });
  return saved;
});

/** Prices agreed with suppliers. */
export const priceAdjustments = area({
  prefix: '/vireon-center/v2/purchase/supplierAdjustment/',
  payload: 'content',
  calls: {
    'POST find': answers(adjustments.find, (rows) => rows.map((row) => asSent(row, MONEY))),
    'GET read/orderFid/:id': answers(adjustments.read, (order) => asSent(order, MONEY)),
    // Pictures are stored by a separate call.
    'POST saveOrAudit': answers(save, ({ orderFid }) => ({ orderFid })),
  },
});
