import type { TextColor } from '#/components/text/Text';
import type { Booked } from '#/documents/auditQuestion';
import type { StateTag } from '#/documents/DocumentRow';
import { sum } from '#/services/numbers/round';
import { eitherRight, may, type Right } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { appliedBranchNames } from '#/trade/till/branchesWithTills';
import { hasGrades, type PosVariantNum } from '#/trade/till/posVariant';

export type PriceTagRequestState = 'CREATED' | 'AUDITED' | 'PRINTED' | 'CANCELED';

interface PriceTagRequestLine {
  /** Absent if the goods were deleted. Such lines need no tag. */
  pos_variant?: PosVariantNum & { item_type?: string };
  price_tag_detail_copies?: number;
}

/** A branch's request for price tags. */
export interface PriceTagRequest {
  price_tag_request_fid: string;
  state: PriceTagRequestState;
  /** The branch that created the request. */
  branch?: { branch_num: number };
  /** The branches that the tags are for. */
  applied_branches?: { branch_num: number; branch_name: string }[];
  price_tag_request_create_time?: string;
  price_tag_request_audit_time?: string;
  price_tag_request_details?: PriceTagRequestLine[];
}

/** Returns the names of the branches that the tags are for. */
export const requestBranches = ({ applied_branches }: PriceTagRequest): string =>
  appliedBranchNames(
    (applied_branches ?? []).map(({ branch_num, branch_name }) => ({ branchNum: branch_num, branchName: branch_name })),
  );

/** The number of tags of one product or grade. */
export interface WantedTags {
  itemNum: number;
  itemGradeNum?: number;
  copies: number;
}

export const tagsOf = ({ price_tag_request_details }: PriceTagRequest): WantedTags[] =>
  (price_tag_request_details ?? []).flatMap(({ pos_variant: goods, price_tag_detail_copies: copies = 0 }) =>
    goods
      ? {
          itemNum: goods.item_num,
          // Goods without grades may hold a number in this field.
          itemGradeNum: (hasGrades(goods.item_type) && goods.item_grade_num) || undefined,
          copies,
        }
      : [],
  );

/** The largest number of tags for one print. */
export const MOST_TAGS = 50;

/** Returns the tags that fit into one request, and the remaining ones. */
export function partTags<Line extends { itemAmount: number }>(lines: readonly Line[]): { now: Line[]; later: Line[] } {
  let room = MOST_TAGS;
  const parts: { now: Line[]; later: Line[] } = { now: [], later: [] };
  for (const line of lines) {
    const taken = Math.min(line.itemAmount, room);
    room -= taken;
    if (taken) parts.now.push({ ...line, itemAmount: taken });
    if (line.itemAmount > taken) parts.later.push({ ...line, itemAmount: line.itemAmount - taken });
  }
  return parts;
}

/** Returns the number of tags for the question before a save. */
export function wantedTags(copies: readonly number[]): Booked {
  const amount = sum(copies);
  return {
    warnings: [
      amount > MOST_TAGS &&
        $t({ defaultMessage: '单次最多打印{most}张，超过的申请单无法打印，请分开提交' }, { most: MOST_TAGS }),
    ],
    facts: [
      $t(
        { defaultMessage: '品项：{count}，数量：{amount}' },
        {
          count: copies.length,
          amount: $t({ defaultMessage: '{count}张' }, { count: amount }),
        },
      ),
    ],
  };
}

type TagRight = '价签申请单-编辑' | '价签申请单-审核' | '价签打印-查询';

/** Older account sets have one right for all actions on price tags. */
export const tagRight = (right: TagRight): Right => eitherRight('价签打印查询', `经营管理-经营管理-${right}`);
export const mayUseTags = (right: TagRight): boolean => may(tagRight(right));

/** The state of a request, and whether its tags were printed. */
export const requestStates = (): Record<PriceTagRequestState, { text: string; color: TextColor; print: StateTag }> => {
  const waiting: StateTag = { type: 'warning', text: $t({ defaultMessage: '未打印' }) };
  return {
    CREATED: { text: $t({ defaultMessage: '制单' }), color: 'warning', print: waiting },
    AUDITED: { text: $t({ defaultMessage: '已审核' }), color: 'primary', print: waiting },
    PRINTED: {
      text: $t({ defaultMessage: '已打印' }),
      color: 'primary',
      print: { type: 'process', text: $t({ defaultMessage: '已打印' }) },
    },
    CANCELED: { text: $t({ defaultMessage: '已作废' }), color: 'light', print: waiting },
  };
};
