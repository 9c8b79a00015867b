import { branchNumbers } from '#/services/branch/branchRange';
import { getSession } from '#/services/session/session';
import { datetimeutc, formatTimeToServer } from '#/trade/report/serverTime';
import { variantNum } from '#/trade/till/posVariant';
import type { PriceAdjustmentDraft, PriceAdjustmentLine } from '#/trade/till/priceAdjustment/priceAdjustment';
import {
  LEVEL_NAMES,
  type SavedPriceAdjustment,
  type SavedPriceLine,
  type SentPriceAdjustment,
  type SentPriceLine,
} from '#/trade/till/priceAdjustment/priceAdjustmentService';
import { LEVEL_FIELDS, PRICE_LEVELS, type PriceLevel } from '#/trade/till/priceAdjustment/priceLevels';

function readLine({ pos_variant: goods, pos_images: images, ...prices }: SavedPriceLine): PriceAdjustmentLine {
  const read = PRICE_LEVELS.flatMap((level) => {
    const [now, before] = LEVEL_FIELDS[level];
    const name = LEVEL_NAMES[level];
    return [
      [now, prices[`adjustment_detail_${name}`] ?? undefined],
      [before, prices[`adjustment_detail_ori_${name}`] ?? undefined],
    ];
  });
  return {
    itemNum: goods.item_num,
    itemGradeNum: goods.pos_variant_num?.item_grade_num || undefined,
    itemName: goods.item_name,
    itemSpec: goods.item_spec,
    itemBarcode: goods.item_barcode,
    itemUnit: goods.item_unit ?? '',
    posImageDTOS: images?.map(({ pos_image_id, pos_image_url, pos_image_default }) => ({
      posImageId: pos_image_id,
      posImageUrl: pos_image_url,
      posImageDefault: pos_image_default,
    })),
    ...Object.fromEntries(read),
    // All prices of a saved line count as typed, as the auditor has seen them.
    typed: PRICE_LEVELS.filter((level) => typeof prices[`adjustment_detail_${LEVEL_NAMES[level]}`] === 'number'),
  };
}

/** Returns a saved adjustment in the form of the screens. */
export function openedAdjustment(saved: SavedPriceAdjustment): PriceAdjustmentDraft {
  const names = new Map(getSession().user.branchs.map(({ branchNum, branchName }) => [branchNum, branchName]));
  return {
    number: saved.price_adjustment_fid,
    // Leaves out deleted goods, as they have no price.
    details: (saved.details ?? []).filter(({ pos_variant }) => pos_variant).map(readLine),
    appliedBranches: (saved.applied_branch ?? []).map(({ branch_num, branch_name }) => ({
      branchNum: branch_num,
      branchName: branch_name ?? names.get(branch_num) ?? String(branch_num),
    })),
    effectiveDate: datetimeutc(saved.effective_date ?? ''),
    invalidTime: datetimeutc(saved.invalid_time ?? ''),
    priceAdjustmentReturnType: saved.return_type ?? 'BEFORE_ADJ',
    noticeTimeTypes: saved.notice_time_types ?? [],
    level: saved.level ?? PRICE_LEVELS,
    saved,
  };
}

/** Only sends prices of the chosen levels, as others would replace those of the branches. */
function writeLine(line: PriceAdjustmentLine, levels: readonly PriceLevel[]): SentPriceLine {
  const prices = levels.flatMap((level) => {
    const [now, before] = LEVEL_FIELDS[level];
    return [
      [LEVEL_NAMES[level], line[now]],
      [`ori_${LEVEL_NAMES[level]}`, line[before]],
    ];
  });
  return { ...Object.fromEntries(prices), pos_variant_num: variantNum(line) };
}

const inServerTime = (time: string): string => time && formatTimeToServer(time);

/** Returns the body of a save. For a saved adjustment, the header is sent as it was read. */
export function sentAdjustment(draft: PriceAdjustmentDraft): SentPriceAdjustment {
  const { number, saved, details, appliedBranches, level } = draft;
  const head = saved ?? {
    ...(number && { price_adjustment_fid: number }),
    level,
    effective_date: inServerTime(draft.effectiveDate),
    invalid_time: inServerTime(draft.invalidTime),
    return_type: draft.priceAdjustmentReturnType,
    notice_time_types: draft.noticeTimeTypes,
  };
  return {
    ...(head as Omit<SentPriceAdjustment, 'applied_branch' | 'details' | 'branch_num'>),
    branch_num: getSession().user.branchNum,
    applied_branch: branchNumbers(appliedBranches),
    details: details.map((line) => writeLine(line, level)),
  };
}
