const both = (subjects: string[]): string[] =>
  subjects.flatMap((subject) => ['查询', '编辑'].map((act) => `${subject}-${act}`));

const PRICES = ['零售价', '进货价', '配送价', '批发价'];

/** Rights at the goods centre, which newer companies use. */
export const baseRights = [
  ...['查询', '编辑', '删除'].map((act) => `商品分类-基础档案商品分类-${act}`),
  ...[
    ...['查询', '新增', '编辑', '删除', '拓展属性-查询', ...both(PRICES)].map(
      (name) => `商品档案-基础商品档案-${name}`,
    ),
    ...both(PRICES.map((kind) => `新品申请${kind}`)),
    ...['新品申请', '库位管理', '商品品牌', '商品部门', '基本单位'].flatMap((subject) =>
      ['查询', '编辑', '删除'].map((act) => `${subject}-${act}`),
    ),
    '新品申请-审核',
  ].map((name) => `档案设置-${name}`),
];
