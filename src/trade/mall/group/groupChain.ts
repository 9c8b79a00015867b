import { picked } from '#/components/form/formRows';
import { pickFrom } from '#/components/picker/pickFrom';
import { $t } from '#/services/text/intl';
import { byLevel } from '#/trade/mall/activity/activity';
import { activityKind } from '#/trade/mall/activity/activityKind';
import { nameField } from '#/trade/mall/activity/commonFields';
import { numberRows, switchRows } from '#/trade/mall/activity/rows';
import {
  copied,
  type GroupActivity,
  groupSummary,
  groupVerb,
  type ListedGroup,
  newGroup,
  openGroup,
} from '#/trade/mall/group/groupActivity';
import {
  groupGoods,
  pickUpProblem,
  saleFields,
  templateField,
  termFields,
  waysField,
} from '#/trade/mall/group/groupFields';
import { isExpress, withWays } from '#/trade/mall/group/pickWays';
import { modeOf, pickDatesBody, windowField } from '#/trade/mall/group/pickWindow';

export interface GroupChain extends GroupActivity {
  memo?: string;
  state?: string;
  price?: number;
  express_template_id?: number;
  express_template_name?: string;
  /** Uses the stock of the shops. */
  enable_basic_inventory?: boolean;
  /** The largest number of groups, and the number of buyers in one. */
  group_count?: number | null;
  group_person_count?: number | null;
  introduction?: string;
  /** The page was made elsewhere. */
  enable_rich_text?: boolean;
  multi_image?: boolean;
  /** Buyers see the goods in their groups. */
  show_group?: boolean;
  live_platforms?: string[];
}

const newChain = (): GroupChain => ({
  ...newGroup(),
  memo: '',
  state: '',
  price: 0,
  enable_basic_inventory: false,
  group_count: null,
  group_person_count: null,
  introduction: '',
  enable_rich_text: false,
  multi_image: false,
  show_group: false,
  live_platforms: [],
});

/** Returns the setting that rules out waiting for the shop's goods. */
const waitProblem = (record: GroupChain): string | false => {
  if (modeOf(record) !== 'distributed_days') return false;
  if (record.enable_basic_inventory) return $t({ defaultMessage: '门店库存模式下，不能选门店确认收货后开始提货选项' });
  if (isExpress(record) || record.pick_types?.includes('DELIVERY'))
    return $t({ defaultMessage: '开启配送或快递，不能选择门店确认收货后截止提货天数选项' });
  return (
    !!record.auto_call && $t({ defaultMessage: '支付时间晚于提货开始时间自动呼叫，不能选门店确认收货后开始提货选项' })
  );
};

/** 群接龙: neighbours order one after the other, until the activity ends. */
export const groupChain = activityKind<GroupChain, ListedGroup>({
  right: '群接龙',
  hasEditRight: true,
  isAudited: true,
  verb: groupVerb,
  noun: () => $t({ defaultMessage: 'Brisko活动' }),
  list: 'zorvane/group-solitaire-v2/orders',
  editor: 'zorvane/group-solitaire-v2/create',
  object: 'groupchainpromotion',

  begin: newChain,
  open: (stored) => ({
    ...openGroup({ ...stored, group_following: 'ALL', member_levels: byLevel(stored.member_levels) }),
    enable_basic_inventory: !!stored.enable_basic_inventory,
  }),
  copy: (stored) => copied(stored, newChain()),
  summary: groupSummary,
  fields: (held) => {
    const { record } = held;
    const sale = saleFields(held);
    const { show_star_levels, ...terms } = termFields(held);
    const pickWays = () =>
      picked(
        pickFrom<[GroupChain]>(
          'zorvane/zorvane-grouppurchase-promotion/pick-type-select',
          { saveData: record, multiple: true, showDelivry: true },
          'setSaveData',
        ),
        (_, [{ pick_types, branch_range_type }]) => ({
          ...withWays({ pick_types, branch_range_type }),
          auto_call: false,
        }),
      );
    return {
      name: nameField(record, 50),
      ...sale,
      branches: {
        ...sale.branches,
        sent: () => ({ ...sale.branches?.sent?.(), ...(isExpress(record) && { branch_ids: null }) }),
      },
      pick_types: waysField(record, pickWays),
      express_template_id: templateField(held),
      promise_start: {
        ...windowField(record),
        check: () => waitProblem(record) || pickUpProblem(record),
        sent: () => pickDatesBody(record),
      },
      ...terms,
      ...switchRows({
        enable_basic_inventory: $t({ defaultMessage: '门店库存模式' }),
        show_group: $t({ defaultMessage: '展示商品分组' }),
      }),
      ...numberRows('choice', record, {
        group_count: $t({ defaultMessage: '拼团总数' }),
        group_person_count: $t({ defaultMessage: '单团参团人数' }),
      }),
      introduction: {
        type: 'text',
        title: $t({ defaultMessage: '活动简介' }),
        placeholder: $t({ defaultMessage: '输入活动简介' }),
        field: 'introduction',
        isOpen: true,
      },
      show_star_levels: { ...show_star_levels, isOpen: true },
      multi_image: {
        type: 'switch',
        title: $t({ defaultMessage: '多图模式' }),
        field: 'multi_image',
        isOpen: true,
        check: () =>
          record.show_group && record.multi_image && $t({ defaultMessage: '展示商品分组不允许使用多图模式' }),
      },
    };
  },
  goods: { products: { ...groupGoods, fresh: (line) => ({ ...line, multiple: 1 }) } },
});
