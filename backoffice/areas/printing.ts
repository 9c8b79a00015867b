import type { PriceTagCopies } from '#/devices/labels/priceTagTemplateApi';
import { area, takes } from '../area';
import { taggedGoods } from '../branchPrices';
import type { World } from '../world';

/** Layouts of receipts. This back office has none, so the app uses its own. */
const receipts = area({
  prefix: '/vireon-center/center/base/quorix.vio.',
  payload: 'data',
  calls: { 'POST reportformat.finddefaultbyname': takes(['param'], () => null) },
});

/** A line of a price tag of 60 by 40 millimetres, in pixels of 1/96 inch. */
const line = (text: string, y: number, fontSize: number, bold = false) => ({
  type: 'field',
  attr: { text, position: { x: 8, y }, size: { width: 210, height: fontSize + 8 }, font: { fontSize, bold } },
});
const priceTag = (detail: string) =>
  JSON.stringify({
    page: { size: { width: 227, height: 151 } },
    elements: [
      line('${品名}', 8, 16, true),
      line(detail, 36, 11),
      line('￥${零售价}/${单位}', 56, 24, true),
      {
        type: 'barcode',
        attr: { text: '${条码}', showText: true, position: { x: 8, y: 96 }, size: { width: 180, height: 40 } },
      },
    ],
  });

const PRICE_TAG = priceTag('规格：${规格}');
const PROMOTION_TAG = priceTag('原价：￥${原价}');

/** The fields of a price tag, with their keys in the goods record. */
const fieldsOf = (keys: Record<string, string>) =>
  Object.entries(keys).map(([name, key], i) => ({ price_tag_print_id: i + 1, key, name, value: '' }));
const FIELDS = fieldsOf({
  品名: 'itemName',
  规格: 'itemSpec',
  单位: 'itemUnit',
  零售价: 'itemRegularPrice',
  条码: 'itemBarcode',
});
/** The fields of the same template for a promotion with its barcode. */
const PROMOTED = fieldsOf({
  品名: 'itemName',
  原价: 'itemBranchRegularPrice',
  单位: 'itemUnit',
  零售价: 'payMoney',
  条码: 'limitTimePolicyBarcode',
});

const prepared = (world: World, branchNum: number, wanted: PriceTagCopies[]) =>
  wanted.map(({ item_num, item_grade_num, print_nums }) => ({
    ...taggedGoods(world, branchNum, item_num, item_grade_num),
    printNums: print_nums,
  }));

/** Labels are prepared first, by `print`. The call for the template sends the key that it has returned. */
const labels = area({
  prefix: '/vireon-base/quorix.base.business.item.price.tag.',
  payload: 'result',
  calls: {
    'POST print': takes(['price_tags', 'branch_num'], ({ body }, world) => {
      const key = `price-tags/${world.issue()}`;
      world.kept.set(key, prepared(world, body.branch_num, body.price_tags));
      return key;
    }),
    'GET json.find': takes(['ossKey', 'reportId', 'type'], ({ query }, world) => ({
      report_json: PRICE_TAG,
      item_json: JSON.stringify(world.kept.get(query.ossKey!) ?? []),
    })),
    'GET type': () => FIELDS,
  },
});

const labelFields = area({
  prefix: '/vireon-center/other/quorix.basic.',
  payload: 'content',
  calls: {
    'GET appPriceTag.type': takes(['type', 'reportId'], ({ query }) =>
      query.type === 'WEB限时促销条码' ? PROMOTED : FIELDS,
    ),
  },
});

const labelTemplates = area({
  prefix: '/vireon-retail/quorix.retail.business.',
  payload: 'result',
  calls: {
    'GET tamblopricetag.version.read': takes(['report_id'], ({ query }) => query.report_id !== 'old-1'),
    'GET reportformatparam.read': takes(['report_id', 'report_type'], ({ query }) => ({
      report_json: query.report_type === '限时促销条码' ? PROMOTION_TAG : PRICE_TAG,
    })),
    'GET reportformatparams.read': takes(['report_type', 'branch_nums', 'branch_region_num'], ({ query }) => ({
      params:
        query.report_type === '价签打印'
          ? [{ report_id: 'web-1', report_name: '网页价签', report_default: true }]
          : [
              { report_id: 'tag-1', report_name: '标准价签', report_default: true },
              { report_id: 'tag-2', report_name: '特惠价签', report_default: false },
            ],
    })),
    'GET oldreportformatparams.read': takes(['report_type', 'branch_nums', 'branch_region_num'], ({ query }) => ({
      params:
        query.report_type === '限时促销条码'
          ? []
          : [{ report_id: 'old-1', report_name: '旧版价签', report_default: false }],
    })),
  },
});

export const printing = [receipts, labels, labelFields, labelTemplates];
