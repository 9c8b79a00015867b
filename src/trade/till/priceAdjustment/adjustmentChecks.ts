import { confirm } from '#/components/overlay/ask';
import { Modal } from '#/components/overlay/Modal';
import { confirmKnowing } from '#/documents/auditQuestion';
import type { Fact } from '#/documents/DocumentRow';
import type { DocumentCheck } from '#/documents/savedKind';
import { priceProblem } from '#/services/documents/priceProblem';
import { noRight } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { type NewPrice, newPrices } from '#/trade/till/newPrices';
import { getRowItemKey, variantNum } from '#/trade/till/posVariant';
import type { PriceAdjustmentDraft } from '#/trade/till/priceAdjustment/priceAdjustment';
import {
  mayAdjustPrices,
  type PriceConflict,
  policyPriceAdjustmentCheckPolicy,
} from '#/trade/till/priceAdjustment/priceAdjustmentService';
import { sentAdjustment } from '#/trade/till/priceAdjustment/priceAdjustmentWire';
import { chosenNames, LEVEL_FIELDS, levelNames, SALE_LEVELS } from '#/trade/till/priceAdjustment/priceLevels';
import { isTyped } from '#/trade/till/priceAdjustment/pricesOfToday';
import { retailBusinessParamRead } from '#/trade/till/retailBusinessService';

/** An audit and a save need different rights. */
export const isAuthorized: DocumentCheck<PriceAdjustmentDraft> = (_, { audit }) =>
  mayAdjustPrices(audit ? '审核' : '编辑') || noRight();

/** Refuses an adjustment without branches, as it would apply to all of them. */
export const isComplete: DocumentCheck<PriceAdjustmentDraft> = ({ saved, appliedBranches, level }) =>
  !!saved || (appliedBranches.length > 0 && level.length > 0) || $t({ defaultMessage: '请选择应用门店和调整级别' });

/** Returns the prices that the user has typed, for all changed levels. */
const changedPrices = ({ details, level, appliedBranches }: PriceAdjustmentDraft): NewPrice[] =>
  details.flatMap((line) =>
    SALE_LEVELS.filter((each) => level.includes(each) && isTyped(line, each)).map((each) => {
      const [now, old] = LEVEL_FIELDS[each];
      const { itemNum, itemName, lastInPrice: cost } = line;
      const before = appliedBranches.length === 1 ? line[old] : undefined;
      return { itemNum, itemName, before, price: line[now], cost };
    }),
  );

/** Refuses goods without a price, as tills would give them away. */
export const hasPrices: DocumentCheck<PriceAdjustmentDraft> = (draft) => {
  for (const { itemName, price } of changedPrices(draft)) {
    const problem = priceProblem(price, $t({ defaultMessage: '售价' }));
    if (problem) return $t({ defaultMessage: '商品{itemName}：{problem}' }, { itemName, problem });
  }
  return true;
};

export const asksAboutLevels: DocumentCheck<PriceAdjustmentDraft> = (draft, { audit }) => {
  const { level, appliedBranches } = draft;
  const question = audit ? $t({ defaultMessage: '请确认审核调价单?' }) : $t({ defaultMessage: '请确认保存调价单?' });
  const branches = appliedBranches.length
    ? $t({ defaultMessage: '{count}家门店' }, { count: appliedBranches.length })
    : $t({ defaultMessage: '所有门店' });
  const effect = $t(
    { defaultMessage: '将调整{branches}的{levels}' },
    { branches, levels: chosenNames(levelNames(), level) },
  );
  if (!audit) return confirm(`${question}\n${effect}`);
  const { warnings, facts } = newPrices(changedPrices(draft));
  const begin: Fact = [$t({ defaultMessage: '生效时间：' }), draft.effectiveDate.slice(0, 16)];
  return confirmKnowing(`${question}\n${effect}`, { warnings, facts: [begin, ...facts] });
};

const conflictText = (conflict: PriceConflict): string =>
  $t(
    {
      defaultMessage:
        '商品[{itemName}]已参与[{policyType}][{policyNo}],本次调价价格为[{regularPrice}],促销特价为[{specialPrice}]',
    },
    {
      itemName: conflict.item_name,
      policyType: conflict.policy_type,
      policyNo: conflict.policy_no,
      regularPrice: conflict.regular_price,
      specialPrice: conflict.special_price,
    },
  );

const askAboutPromoted = (conflicts: readonly PriceConflict[]): Promise<'keep' | 'leave out' | undefined> =>
  new Promise((resolve) =>
    Modal.alert(
      $t({ defaultMessage: '是否过滤已促销的商品不进行调价?' }),
      conflicts.map(conflictText).join('\n'),
      [
        { text: $t({ defaultMessage: '不过滤' }), onPress: () => resolve('keep') },
        { text: $t({ defaultMessage: '过滤' }), onPress: () => resolve('leave out') },
      ],
      'warning',
      { autoScrollHeight: 300, onClose: () => resolve(undefined) },
    ),
  );

/**
 * Asks about goods with a new standard price that are in a running promotion. Goods that the save leaves out stay on
 * the screen until it is done.
 */
export const asksAboutPromoted: DocumentCheck<PriceAdjustmentDraft> = async (draft) => {
  const repriced = draft.level.includes('LEVEL_1') ? draft.details.filter((line) => isTyped(line, 'LEVEL_1')) : [];
  const settings = repriced.length ? await retailBusinessParamRead() : undefined;
  if (!settings?.price_adjustment_check_policy) return true;
  const conflicts = await policyPriceAdjustmentCheckPolicy({
    applied_branch_nums: sentAdjustment(draft).applied_branch,
    details: repriced.map((line) => ({ ...variantNum(line), regular_price: line.regularPrice })),
  });
  if (!conflicts.length) return true;
  const answer = await askAboutPromoted(conflicts);
  if (answer !== 'leave out') return answer === 'keep';
  const promoted = new Set(conflicts.map((each) => getRowItemKey(each.pos_variant_num)));
  const details = draft.details.filter((line) => !promoted.has(getRowItemKey(variantNum(line))));
  if (details.length) return { doc: { ...draft, details }, next: 'goOn' };
  Modal.error($t({ defaultMessage: '过滤后，商品调价明细为空，不可保存，请重新选择商品' }));
  return { doc: { ...draft, details }, next: 'stop' };
};
