import { answerIn, pageAddress } from '#/trade/mall/capture/capturedPage';

test.each([
  ['{"title":"苹果","first":true}', { title: '苹果' }],
  ['{"title":"","first":true}', { title: '' }],
  ['{"title":"苹果"}', undefined],
  ['{"title":{"x":1},"first":true}', undefined],
  ['not json', undefined],
  ['null', undefined],
  ['[]', { images: [] }],
  [
    '["https://a.example/1.png","","javascript:alert(1)","file:///etc/hosts",5,"data:image/png;base64,AA==","https://a.example/1.png"]',
    { images: ['https://a.example/1.png', 'data:image/png;base64,AA=='] },
  ],
])('the page says %s', (text, answer) => {
  expect(answerIn(text)).toEqual(answer);
});

test.each([
  ['https://shop.example/a', 'https://shop.example/a'],
  [' shop.example/a ', 'https://shop.example/a'],
  ['javascript:alert(1)', undefined],
  ['', undefined],
])('%s leads to %s', (typed, address) => {
  expect(pageAddress(typed)?.href).toBe(address);
});
