import AsyncStorage from '@react-native-async-storage/async-storage';
import dayjs from 'dayjs';
import { wholesaleTemplateStorehouseBookCodes } from '#/services/constants/bookLists';
import { GRADED } from '#/services/goods/gradeOver';
import { pick } from '#/services/http/pick';
import { delay } from '#/services/platform/runtime';
import { dispatch, getSession } from '#/services/session/session';
import { getDealerStorehouses } from '#/trade/dealer/dealerService';
import { wholesaleSlice } from '#/trade/wholesale/wholesaleDrafts';
import {
  createWholesaleLine,
  inGrade,
  ordersByGrade,
  repriced,
  type WholesaleGoods,
  type WholesaleLine,
} from '#/trade/wholesale/wholesaleLines';
import type { WholesaleOrder } from '#/trade/wholesale/wholesaleOrders';
import { getWholesaleClientMoney, searchItems } from '#/trade/wholesale/wholesaleService';

const CART = 'wholesaleUserCart';
const TEMPLATE = 'wholesaleTemplate';
const { setState, setOrder } = wholesaleSlice.actions;

const STORED_FIELDS = [
  'itemNum',
  'itemUseQty',
  'itemUseRate',
  'itemUseUnit',
  'itemMemo',
  'itemImage',
  'itemGradeNum',
] as const;
type StoredLine = Pick<WholesaleLine, (typeof STORED_FIELDS)[number]>;

/** The ordering template that the client has chosen, which may name a storehouse. */
interface StoredTemplate {
  clientRequestTimeFoodId?: string;
  storehouseNum?: number;
  storehouseName?: string;
}

/** What the device has kept; nothing where it can't be read. */
async function stored<Value>(key: string): Promise<Value | undefined> {
  try {
    const text = await AsyncStorage.getItem(key);
    return text ? JSON.parse(text) : undefined;
  } catch (error) {
    console.warn(error);
    return undefined;
  }
}

async function readFreight() {
  const { setting, user } = getSession();
  if (setting.mallOrderEnableLogisticsFreight) return { fixedFreight: 0, feeType: '' };
  const money = await getWholesaleClientMoney({ branchNum: user.branchNum, clientFid: user.clientFid });
  return { fixedFreight: money?.fixedFreight ?? 0, feeType: money?.type ?? '' };
}

async function readTemplate(): Promise<StoredTemplate> {
  const { setting, user } = getSession();
  const template = setting.enableWholesaleBookTemplate ? await stored<StoredTemplate>(TEMPLATE) : undefined;
  if (!template) return {};
  return wholesaleTemplateStorehouseBookCodes.includes(user.bookCode)
    ? template
    : { clientRequestTimeFoodId: template.clientRequestTimeFoodId };
}

/** Prepares the cart of a wholesale client who signs in, and brings back what they had put into it. */
export async function initDealer(): Promise<void> {
  const { user } = getSession();
  const [[storehouse], freight, template] = await Promise.all([getDealerStorehouses(), readFreight(), readTemplate()]);
  dispatch(
    setState({
      ...freight,
      order: {
        orderFid: '',
        branchNum: user.branchNum,
        orderCreator: user.userName,
        orderAuditor: user.userName,
        orderCreateTime: '',
        orderAuditTime: '',
        orderSeller: user.employeeName,
        storehouseNum: template.storehouseNum ?? storehouse?.storehouseNum ?? 0,
        storehouseName: template.storehouseName ?? storehouse?.storehouseName ?? '',
        clientFid: user.clientFid,
        clientName: user.clientName,
        orderMemo: '',
        deadline: dayjs().endOf('day').format('YYYY-MM-DD HH:mm:ss'),
        orderSaleState: '未收货',
        clientRequestTimeFoodId: template.clientRequestTimeFoodId,
        state: { stateCode: 1, stateName: '制单' },
        regionNum: user.branchRegionNum,
        details: [],
      },
    }),
  );
  const lines = await stored<StoredLine[]>(CART);
  if (Array.isArray(lines) && lines.length > 0) dispatch(setOrder({ details: await refreshed(lines) }));
}

/** The goods as the grade that the client had ordered. */
function asOrdered(goods: WholesaleGoods, { itemGradeNum }: StoredLine): WholesaleGoods {
  const grade =
    ordersByGrade(getSession().user) && goods.itemType === GRADED
      ? goods.posItemGrades?.find((each) => each.itemGradeNum === itemGradeNum)
      : undefined;
  return grade ? inGrade(goods, grade) : goods;
}

/** Stored lines at today's prices and limits. Goods that are no longer sold are left out. */
async function refreshed(lines: StoredLine[]): Promise<WholesaleLine[]> {
  const { setting, user } = getSession();
  const goods = await searchItems('', 1, 1_000_000_000, {
    itemNumString: [...new Set(lines.map(({ itemNum }) => itemNum))].join(','),
    clientFid: user.clientFid,
    centerBranchNum: user.branchNum,
    branchNum: user.branchNum,
    querySource: '批发商城',
    queryWholesaleParameter: true,
    itemWholesaleFlag: true,
    findItemGrade: ordersByGrade(getSession().user),
  });
  const [lower, upper] = [setting.wholesaleOrderAmountLower, setting.wholesaleOrderAmountUpper || 1_000_000_000];
  return goods.flatMap((each) =>
    lines
      .filter(({ itemNum }) => itemNum === each.itemNum)
      .map((stored) => {
        const line = { ...createWholesaleLine(asOrdered(each, stored), setting, user), ...stored };
        return repriced(line, Math.max(Math.min(line.itemUseQty, upper), lower));
      }),
  );
}

let latest: WholesaleOrder | undefined;

/** Keeps the cart on the device a moment after it has changed. Of several changes the last one is written. */
export async function storageCart(order: WholesaleOrder): Promise<void> {
  const { setting, user } = getSession();
  latest = order;
  await delay(500);
  // Nothing is left for the next user after a sign-out.
  if (latest !== order || getSession().user.clientFid !== user.clientFid) return;
  try {
    const { details, clientRequestTimeFoodId, storehouseNum, storehouseName } = order;
    await AsyncStorage.setItem(CART, JSON.stringify(details.map((line: WholesaleLine) => pick(line, STORED_FIELDS))));
    if (!setting.enableWholesaleBookTemplate) return;
    const template = { clientRequestTimeFoodId: String(clientRequestTimeFoodId), storehouseNum, storehouseName };
    await AsyncStorage.setItem(TEMPLATE, clientRequestTimeFoodId ? JSON.stringify(template) : '');
  } catch (error) {
    console.warn(error);
  }
}
