import { render } from '@testing-library/react';
import { MissingGoods } from '#/trade/transfer/out/MissingGoods';
import type { TransferOutLine } from '#/trade/transfer/out/transferOut';

const boxes = { itemUseUnit: '箱', itemUseRate: 6, itemUseQty: 3, itemQty: 18 };
const pieces = { itemUseUnit: '块', itemUseRate: 1.0667, itemUseQty: 20, itemQty: 21.334 };

test.each<[string, Partial<TransferOutLine>, number, string]>([
  ['some of it', boxes, 6, '已调入1箱，未调入2箱'],
  ['nothing yet', boxes, 0, ''],
  ['more than was sent', boxes, 20, ''],
  ['all but a trace of the weight', pieces, 21.333, ''],
  ['some of what a red order takes back', { ...boxes, itemUseQty: -3, itemQty: -18 }, -6, '已调入-1箱，未调入-2箱'],
])('of a sent line has arrived: %s', (_, line, outOrderDetailInQty, text) => {
  const { container } = render(<MissingGoods line={{ ...line, outOrderDetailInQty } as TransferOutLine} />);
  expect(container.textContent).toBe(text);
});
