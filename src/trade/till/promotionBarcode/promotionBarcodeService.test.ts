import { limitTimePolicyBarcodeBatchCancel } from '#/trade/till/promotionBarcode/promotionBarcodeService';
import { openBackOffice } from '#test/tradeOffice';

test('a barcode that is not there to look at was not made void', async () => {
  const path = 'limittimepolicybarcode.batchcancel';
  const { faults } = openBackOffice();
  const cancel = () => limitTimePolicyBarcodeBatchCancel({ branch_num: 11, barcodes: ['2200001'] });
  faults.push({ path, drop: 'reply', times: 1 });
  await expect(cancel()).rejects.toThrow();
  faults.push({ path, reply: { code: 1, msg: '条码不存在' }, times: 1 });
  await expect(cancel()).rejects.toThrow('条码不存在');
});
