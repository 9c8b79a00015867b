import type { OmsShop, OmsShopGoods, OmsStockGoods } from '#/trade/mall/outsideOrder/omsService';
import { type Account, area, numberedPage, Refusal, takes, worksAt } from '../area';
import { stockIn } from '../goodsFigures';
import { keptList } from '../keptList';
import type { World } from '../world';
import { productGroups } from './mallRecords';

const PLATFORMS = ['美味外送', '邻里到家', '快购'];

/** A store on one platform, with its branch. */
interface StoredShop extends OmsShop {
  branch: number;
  branch_num: number;
}
/** Every shop has a store on two platforms. */
export const platformShops = ({ branches }: World): StoredShop[] =>
  branches
    .filter(({ branchRdc, branchType }) => !branchRdc && branchType !== '总部')
    .flatMap(({ branchUserCenterId: branch, branchName: name, branchNum: branch_num }, place) =>
      [0, 1].map((way) => ({
        id: branch * 10 + way + 1,
        name,
        platform: { str: PLATFORMS[(place + way) % PLATFORMS.length]! },
        branch,
        branch_num,
      })),
    );

interface StoredShopGoods extends OmsShopGoods {
  store_id: number;
  status: number;
  lacked: boolean;
  tag_id: number;
  warehouse_location?: string;
}
const SOLD = 60;

/** Platforms sell what the shop has, but for a few pieces that buyers wait for or that it keeps back. */
const stockAtFirst = (world: World, branchNum: number, itemNum: number, place: number) => ({
  vio_stock: Math.floor(stockIn(world, itemNum, [branchNum])),
  oms_stock: place % 4,
  safe_stock: place % 3,
});
const onSale = ({ vio_stock, oms_stock, safe_stock }: ReturnType<typeof stockAtFirst>) =>
  Math.max(0, vio_stock - oms_stock - safe_stock);

export const platformGoods = (world: World): StoredShopGoods[] =>
  keptList(world, 'oms/goods', () => {
    const groups = productGroups(world);
    return platformShops(world).flatMap(({ id: store_id, branch_num }) =>
      world.goods.slice(0, SOLD).map((item, place) => ({
        id: store_id * 1000 + place,
        store_id,
        title: item.itemName,
        image_urls: item.posImageDTOS?.map(({ posImageUrl }) => posImageUrl),
        spec_name: place % 3 ? item.itemSpec : '',
        spec_value: item.itemSpec,
        upc: item.itemBarcode,
        price: Math.round((item.itemRegularPrice ?? 0) * 100),
        quantity: onSale(stockAtFirst(world, branch_num, item.itemNum, place)),
        quorix_id: item.itemNum,
        status: place % 10 === 9 ? 20 : 10,
        lacked: place % 12 === 11,
        tag_id: groups[place % 4]!.id,
        warehouse_location: item.itemStorePlace,
      })),
    );
  });

export function goodsIn(world: World, id: unknown): StoredShopGoods {
  const found = platformGoods(world).find((each) => each.id === Number(id));
  if (!found) throw new Refusal('商品不存在');
  return found;
}

/** The goods that a branch offers on all platforms. */
interface StoredStock extends OmsStockGoods {
  shop_id: number;
  vio_stock: number;
  oms_stock: number;
  safe_stock: number;
}
export const platformStock = (world: World): StoredStock[] =>
  keptList(world, 'oms/stock', () =>
    [...new Map(platformShops(world).map(({ branch, branch_num }) => [branch, branch_num]))].flatMap(
      ([shop_id, branch_num]) =>
        world.goods.slice(0, SOLD).map((item, place) => ({
          id: shop_id * 1000 + place,
          spec_id: shop_id * 1000 + place + 500,
          shop_id,
          title: item.itemName,
          picture: item.posImageDTOS?.[0]?.posImageUrl,
          spec_value: item.itemSpec,
          vio_item_num: item.itemNum,
          ...stockAtFirst(world, branch_num, item.itemNum, place),
        })),
    ),
  );
/** Changes the stock of a branch, also on its platforms. */
function changeStock(world: World, row: StoredStock, change: Partial<StoredStock>): void {
  Object.assign(row, change);
  const shops = platformShops(world).flatMap(({ id, branch }) => (branch === row.shop_id ? id : []));
  for (const goods of platformGoods(world))
    if (shops.includes(goods.store_id) && goods.quorix_id === row.vio_item_num) goods.quantity = onSale(row);
}

export const OMS_PAGE = ['page', 'per_page'] as const;
export const omsPage = <Row>(rows: Row[], asked: object) => ({ data: numberedPage(rows, asked) });

/** An absent filter matches everything. */
const agrees = (asked: string | undefined, is: unknown): boolean => asked === undefined || asked === String(is);

/** Returns the platform stores of the user's branches. */
const ownShops = (account: Account, world: World) =>
  platformShops(world).filter(({ branch_num }) => worksAt(account, branch_num));

const shown = ({ branch: _, branch_num: __, ...shop }: StoredShop): OmsShop => shop;

export const outsideGoods = area({
  prefix: '/oms/',
  payload: 'data',
  calls: {
    'POST shop/by_bind_shop': takes(['bind_ids'], ({ body, account }, world) =>
      ownShops(account, world)
        .filter(({ branch }) => body.bind_ids.includes(branch))
        .map(shown),
    ),
    'GET shop/list': takes(['zorvane_id_null=false'], ({ account }, world) => ownShops(account, world).map(shown)),

    'GET shop_goods': takes(
      ['store_id', 'title', 'status', 'is_sale_out', 'lacked', 'tag_id', ...OMS_PAGE],
      ({ query }, world) => {
        const found = platformGoods(world).filter(
          ({ store_id, title, status, quantity, lacked, tag_id }) =>
            agrees(query.store_id, store_id) &&
            title.includes(query.title ?? '') &&
            agrees(query.status, status) &&
            agrees(query.is_sale_out, quantity ? 0 : 1) &&
            agrees(query.lacked, lacked) &&
            // This group holds all goods that are out of stock.
            (query.tag_id === '-2' ? lacked : agrees(query.tag_id, tag_id)),
        );
        const rows = found.map(({ store_id, status, lacked, tag_id, warehouse_location, ...goods }) => goods);
        return omsPage(rows, query);
      },
    ),
    'GET shop_goods_cate/tile': takes(['store_id'], (_, world) =>
      productGroups(world)
        .slice(0, 4)
        .map(({ id, name }) => ({ id, name })),
    ),
    'PATCH shop_goods/:id': takes(['price', 'stock'], ({ params, body }, world) => {
      Object.assign(goodsIn(world, params.id), { price: body.price, quantity: body.stock });
    }),

    'GET user_center_shop': takes(['name', ...OMS_PAGE], ({ query, account }, { branches }) =>
      omsPage(
        branches
          .filter(({ branchNum }) => worksAt(account, branchNum))
          .filter(
            ({ branchName, branchType, branchRdc }) =>
              !branchRdc && branchType !== '总部' && branchName.includes(query.name ?? ''),
          )
          .map(({ branchUserCenterId, branchName }) => ({ id: branchUserCenterId, name: branchName })),
        query,
      ),
    ),
    'GET stock_sync/shop_goods_stock': takes(['shop_id', 'title', ...OMS_PAGE], ({ query }, world) =>
      omsPage(
        platformStock(world)
          .filter(({ shop_id, title }) => agrees(query.shop_id, shop_id) && title.includes(query.title ?? ''))
          .map(({ shop_id: _, ...row }) => ({ ...row, sale_stock: onSale(row) })),
        query,
      ),
    ),
    'POST stock_sync/shop_goods_stock': takes(
      ['shop_id', 'vio_stock', 'safe_stock', 'spec_ids'],
      ({ body: { shop_id, spec_ids, vio_stock, safe_stock } }, world) => {
        for (const row of platformStock(world))
          if (row.shop_id === shop_id && spec_ids.includes(row.spec_id))
            changeStock(world, row, { vio_stock, ...(safe_stock !== undefined && { safe_stock }) });
      },
    ),
  },
});
