import { $t } from '#/services/text/intl';
import { byLevel } from '#/trade/mall/activity/activity';
import { activityCalls } from '#/trade/mall/activity/activityCalls';
import type { ActivityKind } from '#/trade/mall/activity/activityKind';
import {
  copied,
  GROUP_RUNNING,
  type GroupActivity,
  groupBody,
  groupFixed,
  groupOnceBegun,
  groupSummary,
  groupVerb,
  newGroup,
  openGroup,
} from '#/trade/mall/group/groupActivity';
import { chainChecks } from '#/trade/mall/group/groupChecks';

export interface GroupChain extends GroupActivity {
  memo?: string;
  state?: string;
  price?: number;
  express_template_id?: number;
  express_template_name?: string;
  /** Sells what the shops have. */
  enable_basic_inventory?: boolean;
  /** How many groups there may be, and how many people make one. */
  group_count?: number | null;
  group_person_count?: number | null;
  introduction?: string;
  /** The page was written elsewhere. */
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

/** 群接龙: neighbours order one after the other, until the activity ends. */
export const groupChain: ActivityKind<GroupChain> = {
  right: '群接龙',
  hasEditRight: true,
  isAudited: true,
  verb: groupVerb,
  noun: () => $t({ defaultMessage: 'Brisko活动' }),
  list: 'zorvane/group-solitaire-v2/orders',
  editor: 'zorvane/group-solitaire-v2/create',
  calls: activityCalls<GroupChain>('groupchainpromotion'),

  begin: newChain,
  open: (stored) => ({
    ...openGroup({ ...stored, group_following: 'ALL', member_levels: byLevel(stored.member_levels) }),
    enable_basic_inventory: !!stored.enable_basic_inventory,
  }),
  copy: (stored) => copied(stored, newChain()),
  checks: chainChecks,
  summary: groupSummary,
  body: (record) => ({ ...groupBody(record), ...(record.pick_types?.includes('EXPRESS') && { branch_ids: null }) }),
  running: [...GROUP_RUNNING, 'introduction', 'multi_image', 'show_star_levels'],
  onceBegun: groupOnceBegun,
  fixed: () => ({
    ...groupFixed(),
    express_template_id: $t({ defaultMessage: '运费模板' }),
    enable_basic_inventory: $t({ defaultMessage: '门店库存模式' }),
    group_count: $t({ defaultMessage: '拼团总数' }),
    group_person_count: $t({ defaultMessage: '单团参团人数' }),
    show_group: $t({ defaultMessage: '展示商品分组' }),
  }),
};
