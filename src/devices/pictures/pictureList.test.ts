import { fileName, kindOf } from '#/devices/pictures/fileKinds';
import { fitting, middle } from '#/devices/pictures/fitting';
import { addFiles, removeImage } from '#/devices/pictures/pictureList';

const stored = (id: number) => ({ id, url: `https://files/${id}.jpg`, deleted: false });
const file = (path: string) => ({ path, size: 1, width: 4, height: 3, mime: 'image/jpeg' });
const urls = (images: { url: string; deleted: boolean }[]) =>
  images.map(({ url, deleted }) => (deleted ? `-${url}` : url));

test('removed stored pictures stay, marked, and take no room; removed new ones are gone', () => {
  const five = [1, 2, 3, 4, 5].map(stored);
  const four = removeImage(five, five[0]!);
  const added = addFiles(four, [file('new'), file('too many')], 5);
  expect(urls(added)).toEqual([...five.slice(1).map(({ url }) => url), 'new', '-https://files/1.jpg']);

  const [fresh] = added.filter(({ local }) => local);
  expect(fresh).toMatchObject({ deleted: false, local: { name: `${fresh!.id}.jpeg`, width: 4, mime: 'image/jpeg' } });
  expect(urls(removeImage(added, fresh!))).toEqual([...five.slice(1).map(({ url }) => url), '-https://files/1.jpg']);
});

test('a file that is there already is not added again', () => {
  const once = addFiles([stored(1)], [file('a'), file('a')], 5);
  expect(urls(addFiles(once, [file('a')], 5))).toEqual(['https://files/1.jpg', 'a']);
});

test.each([
  ['https://files/a.b/Film.MP4', 'film', 'Film.MP4'],
  ['https://files/photo.JPG?expires=1.5', 'picture', 'photo.JPG'],
  ['https://files/report.pdf', 'other', 'report.pdf'],
  ['/data/list.csv', 'sheet', 'list.csv'],
  ['https://files/order.docx', 'document', 'order.docx'],
  ['https://files/%E5%90%88%E5%90%8C.docx', 'document', '合同.docx'],
])('%s is a %s', (url, kind, name) => {
  expect([kindOf({ url }), fileName({ url })]).toEqual([kind, name]);
});

test('a new file in the browser is known by its name', () => {
  const local = { name: 'x.mov', mime: 'video/quicktime' };
  expect(kindOf({ url: 'blob:https://shop.example/1b', local })).toBe('film');
});

test('large pictures shrink in proportion, and a crop comes from the middle', () => {
  expect(fitting({ width: 4000, height: 3000 })).toEqual({ width: 1080, height: 810 });
  expect(fitting({ width: 800, height: 600 })).toEqual({ width: 800, height: 600 });
  expect(middle({ width: 4000, height: 3000 }, { width: 200, height: 200 })).toEqual({
    width: 3000,
    height: 3000,
    originX: 500,
    originY: 0,
  });
});
