import dayjs from 'dayjs';
import { goods } from './goods';

const STAMP = 'YYYY-MM-DD HH:mm:ss';

/** Group-chain promotions: one to come, one under way, one over. */
export const promotionsBefore = (now: number) =>
  [
    ['周末水果团', 'NOT_YET', 2],
    ['产地苹果接龙', 'IN_TIME', -1],
    ['开学零食团', 'EXPIRED', -20],
  ].map(([name, effective_state, days], i) => ({
    id: i + 1,
    name: String(name),
    effective_state: String(effective_state),
    start_time: dayjs(now).add(Number(days), 'day').format(STAMP),
    end_time: dayjs(now)
      .add(Number(days) + 5, 'day')
      .format(STAMP),
    branches: [{ id: 911, name: '人民路店' }],
    member_discount_params: [{ member_level: 1, discount: 0.95 }],
    point_max_ratio: 0.3,
    products: goods.slice(i * 4, i * 4 + 4).map(({ itemNum, itemName, itemSpec, itemRegularPrice }) => ({
      product_id: itemNum,
      product_name: itemName,
      variant: itemSpec,
      price: itemRegularPrice,
    })),
  }));
export type MallPromotion = ReturnType<typeof promotionsBefore>[number];
