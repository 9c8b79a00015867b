import { lineKey } from '#/services/documents/lineKey';
import { activity } from '#/trade/till/promotion/activity';
import { quantityOffer } from '#/trade/till/promotion/quantityOffer';
import { createBackOffice } from '#backoffice/backOffice';
import type { Openings } from '#test/phone/openings/opening';

const { world } = createBackOffice();
const auditedOf = (kind: string): string => world.documents(kind).find({ orderState: 'AUDITED' })[0]!.orderFid;

const apples = { itemNum: 1001, itemName: '红富士苹果', itemRegularPrice: 6.5 };
const ignore = () => {};
const branch = { branchNum: 99, centerBranchNum: 99 };

export const openings: Openings = {
  'retail/pos-excess-special/item': {
    state: { quantityOffer: { order: { ...quantityOffer.usual, details: [{ posVariant: apples, specialPrice: 5 }] } } },
    params: { line: lineKey(apples) },
  },
  'retail/pos-promote-activities/item': {
    state: { promoteActivity: { order: { ...activity.usual, details: [{ posVariant: apples, specialPrice: 5 }] } } },
    params: { line: lineKey(apples) },
  },
  'common/retail/select-category-goods': { params: { branch, goods: [], onChange: ignore } },
  'common/retail/select-category-goods-search': { params: { branch, goods: [], onChange: ignore } },
  'common/retail/select-promotion-goods': { params: { branch, onPress: ignore } },
  'retail/pos-excess-price/detail': { params: { id: auditedOf('amountOffer') } },
  'retail/pos-excess-special/detail': { params: { id: auditedOf('quantityOffer') } },
  'retail/pos-promote-activities/detail': { params: { id: auditedOf('promoteActivity') } },
};
