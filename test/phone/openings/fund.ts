import type { Openings } from '#test/phone/openings/opening';

export const openings: Openings = {
  'fund/receipts/order': { params: { order: { id: 'FK100001' } } },
  'fund/receipts/select-bank': { params: { submitBankInfo: () => {} } },
};
