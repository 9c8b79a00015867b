import {
  attachedIn,
  isHtml,
  moveBlock,
  newBlock,
  openPoster,
  type PosterBlock,
  posterHtml,
  storedPoster,
} from '#/trade/mall/poster/poster';

test('what somebody has typed is text on the page of a buyer, and no address leaves its attribute', () => {
  const page = posterHtml([
    { type: 'text', content: '<script>a</script>\n5 < 6 & 7' },
    newBlock('text'),
    { type: 'img', content: [{ url: 'https://a.example/1.jpg"onload="x' }, { url: 'javascript:alert(1)' }] },
    { type: 'video', content: [] },
    newBlock('sm-img'),
  ]);
  expect(page).toBe(
    '<p style="gap: 10px; display: flex; flex-direction: column">' +
      '<p>&lt;script&gt;a&lt;/script&gt;<br>5 &lt; 6 &amp; 7</p>' +
      '<p><img src="https://a.example/1.jpg%22onload=%22x" style="width: 100%;"/></p>' +
      '<p style="grid-template-columns: repeat(3, 1fr); gap: 10px; display: grid"></p></p>',
  );
});

test.each([
  ['<p class="a">新鲜</p>', true],
  ['产地&nbsp;山东', true],
  ['新鲜</p>', false],
  ['5 < 6', false],
])('%s: made elsewhere %s', (page, expected) => expect(isHtml(page)).toBe(expected));

test('blocks go round at both ends, and nowhere when they are alone or gone', () => {
  const poster = ['a', 'b', 'c'].map((key): PosterBlock => ({ key, type: 'text', content: key }));
  const order = (moved: readonly PosterBlock[]) => moved.map(({ key }) => key).join('');
  expect(order(moveBlock(poster, 'a', -1))).toBe('bca');
  expect(order(moveBlock(poster, 'c', 1))).toBe('cab');
  expect(order(moveBlock(poster, 'b', 1))).toBe('acb');
  expect(order(moveBlock(poster, 'gone', 1))).toBe('abc');
  expect(order(moveBlock(poster.slice(0, 1), 'a', 1))).toBe('a');
});

test('activities store the pictures of a block as text', () => {
  const stored = [
    { type: 'text' as const, content: '新鲜' },
    { type: 'img' as const, content: '[{"id":"image10","url":"https://a.example/1.jpg"}]' },
    { type: 'video' as const, content: '' },
    { type: 'label' as const, content: '[{"content":"{\\"name\\":\\"产地直发\\"}"}]' },
  ];
  const opened = openPoster(stored);
  expect(opened[1]!.content).toEqual([{ id: 'image10', url: 'https://a.example/1.jpg' }]);
  expect(attachedIn(stored[3]!.content)[0]!.content!.name).toBe('产地直发');
  // Pictures from this device get an id made of their place.
  const added: PosterBlock = { type: 'sm-img', content: [{ url: 'a' }, { id: 7, url: 'b' }, { url: 'c' }] };
  expect(JSON.parse(storedPoster([...opened, added])[4]!.content)).toEqual([
    { id: 'image40', url: 'a' },
    { id: 7, url: 'b' },
    { id: 'image42', url: 'c' },
  ]);
  expect(storedPoster(opened)).toEqual(
    stored.map((each) => (each.type === 'video' ? { ...each, content: '[]' } : each)),
  );
  expect(storedPoster(openPoster([{ type: 'text' } as never]))).toEqual([{ type: 'text', content: '' }]);
});
