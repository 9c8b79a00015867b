import { $t, lookupIn, setLookup } from '#/services/text/intl';

const holder = () => $t({ defaultMessage: "用户{name}正在操作单据''{id}''" }, { name: '$&', id: 7 });

test('a text is that of the catalogue, else the Chinese one, with its values put in', () => {
  expect(holder()).toBe("用户$&正在操作单据'7'");
  let id = '';
  setLookup((descriptor) => (id = (descriptor as unknown as { id: string }).id));
  holder();
  setLookup(lookupIn({ [id]: "{name} doesn't let go of ''{id}''{more}" }));
  expect(holder()).toBe("$& doesn't let go of '7'");
  expect($t({ defaultMessage: '确定' })).toBe('确定');
  setLookup(lookupIn());
});

test('a missing unit leaves no slash and no brackets', () => {
  const texts = (unit: string) => [
    $t({ defaultMessage: '标准售价：¥{price}/{unit}' }, { price: 0, unit }),
    $t({ defaultMessage: '数量({unit})' }, { unit }),
    $t({ defaultMessage: 'Quantity ({unit})' }, { unit }),
  ];
  expect(texts('箱')).toEqual(['标准售价：¥0/箱', '数量(箱)', 'Quantity (箱)']);
  expect(texts('')).toEqual(['标准售价：¥0', '数量', 'Quantity']);
});

test('a label says where it has no value; one in the middle of a text does not', () => {
  const spec = (itemSpec: string) => $t({ defaultMessage: '规格：{itemSpec}' }, { itemSpec });
  expect([spec('500g'), spec('')]).toEqual(['规格：500g', '规格：--']);
  expect($t({ defaultMessage: '品项：{count}，共{amount}' }, { count: '', amount: '' })).toBe('品项：，共');
});
