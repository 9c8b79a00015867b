import { act, screen, waitFor } from '@testing-library/react';
import { Viewfinder } from '#/devices/camera/Viewfinder';
import { createBackOffice } from '#backoffice/backOffice';
import { arriveAt, letTimePass, pressButton } from '#test/hands';
import { renderApp } from '#test/renderApp';

jest.mock('#/devices/camera/Viewfinder', () => ({ Viewfinder: jest.fn(() => null) }));
const see = (text: string) =>
  act(async () => jest.mocked(Viewfinder).mock.lastCall![0].onDetect({ symbology: 'ean13', text }));

test('the camera stays open, takes a code every four seconds and shows what was added', async () => {
  const backOffice = createBackOffice();
  const [first, second, third] = backOffice.world.goods.filter(({ itemBarcode }) => itemBarcode?.length === 13);
  const { store } = await renderApp('retail/pos-price-tag/scan-result', { below: ['dealer/home'], backOffice });
  await pressButton('扫码');
  await arriveAt('retail/pos-price-tag/scan');
  await see(first!.itemBarcode!);
  await see(second!.itemBarcode!);
  letTimePass(4000);
  await see(third!.itemBarcode!);
  await waitFor(() => expect(screen.getAllByText('x1')).toHaveLength(2));
  const asked = store.getState().posPriceTag.details.map(({ itemNum }) => itemNum);
  expect(asked).toEqual([first!.itemNum, third!.itemNum]);
  // The last product is shown on top.
  const names = [first!, third!].map(({ itemName }) => screen.getAllByText(itemName).at(-1)!);
  expect(names[1]!.compareDocumentPosition(names[0]!)).toBe(Node.DOCUMENT_POSITION_FOLLOWING);
  await pressButton('关闭');
  await arriveAt('retail/pos-price-tag/scan-result');
});
