import { createBackOffice } from '#backoffice/backOffice';
import type { Openings } from '#test/phone/openings/opening';

const { world } = createBackOffice();
const auditedOf = (kind: string): string => world.documents(kind).find({ orderState: 'AUDITED' })[0]!.orderFid;

const ignore = () => {};
const branch = { branchNum: 99, centerBranchNum: 99 };

export const openings: Openings = {
  'common/retail/select-category-goods': { params: { branch, goods: [], onChange: ignore } },
  'common/retail/select-category-goods-search': { params: { branch, goods: [], onChange: ignore } },
  'common/retail/select-promotion-goods': { params: { branch, onPress: ignore } },
  'retail/pos-excess-price/detail': { params: { id: auditedOf('amountOffer') } },
  'retail/pos-excess-special/detail': { params: { id: auditedOf('quantityOffer') } },
  'retail/pos-promote-activities/detail': { params: { id: auditedOf('promoteActivity') } },
};
