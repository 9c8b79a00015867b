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
  /** Missing where the goods were deleted since: they need no tag. */
  pos_variant?: PosVariantNum & { item_type?: string };
  price_tag_detail_copies?: number;
}

/** Price tags that a branch has asked for. */
export interface PriceTagRequest {
  price_tag_request_fid: string;
  state: PriceTagRequestState;
  /** The branch that has asked for them. */
  branch?: { branch_num: number };
  /** The branches that they are for. */
  applied_branches?: { branch_num: number; branch_name: string }[];
  price_tag_request_create_time?: string;
  price_tag_request_audit_time?: string;
  price_tag_request_details?: PriceTagRequestLine[];
  price_tag_request_memo?: string;
}

/** Where the tags are for. */
export const requestBranches = ({ applied_branches }: PriceTagRequest): string =>
  appliedBranchNames(
    (applied_branches ?? []).map(({ branch_num, branch_name }) => ({ branchNum: branch_num, branchName: branch_name })),
  );

/** How many tags of one product or grade. */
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
          // Other goods may carry a number there.
          itemGradeNum: (hasGrades(goods.item_type) && goods.item_grade_num) || undefined,
          copies,
        }
      : [],
  );

/** The most that is printed at once. */
export const MOST_TAGS = 50;

/** The tags that one request can be printed with, and those that are left for the next. */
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

/** How many tags are wanted, for the question before. */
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

/** An older company has one privilege for all that is done with price tags. */
export const tagRight = (right: TagRight): Right => eitherRight('价签打印查询', `经营管理-经营管理-${right}`);
export const mayUseTags = (right: TagRight): boolean => may(tagRight(right));

/** How far a request is, and whether its tags have been printed. */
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
