import dayjs from 'dayjs';
import { useState } from 'react';
import { choose } from '#/components/overlay/ask';
import { Modal } from '#/components/overlay/Modal';
import { DatePickerItem } from '#/components/picker/DatePickerItem';
import { PickItem } from '#/components/picker/PickItem';
import { pickBranches } from '#/components/picker/pickers';
import { draftOf } from '#/documents/documentStore';
import { HeaderForm } from '#/documents/HeaderForm';
import { serverNow } from '#/services/http/serverClock';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { noRight } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { optionsOf } from '#/services/text/sharedEnums';
import { isUtc } from '#/trade/report/serverTime';
import { branchesWithTills } from '#/trade/till/branchesWithTills';
import { offeredLevels } from '#/trade/till/priceAdjustment/adjustableLevels';
import { isOver, lastDays, startOn } from '#/trade/till/priceAdjustment/adjustmentTime';
import { pickNoticeTimes, pickPriceLevels } from '#/trade/till/priceAdjustment/pickers';
import {
  noPriceAdjustment,
  type PriceAdjustmentDraft,
  posPriceAdjustmentSlice,
} from '#/trade/till/priceAdjustment/priceAdjustment';
import { mayAdjustPrices } from '#/trade/till/priceAdjustment/priceAdjustmentService';
import { chosenNames, levelNames, noticeNames, returnTypeNames } from '#/trade/till/priceAdjustment/priceLevels';
import { goToPriceGoods, unfinishedPrices } from '#/trade/till/priceAdjustment/unfinishedPrices';

/**
 * Returns a draft with the last chosen branches. Only one price is chosen, so that no other one changes
 * unintentionally.
 */
function begin(): PriceAdjustmentDraft {
  const { appliedBranches, priceAdjustmentReturnType, noticeTimeTypes } = draftOf(posPriceAdjustmentSlice).get();
  return {
    ...noPriceAdjustment,
    appliedBranches,
    priceAdjustmentReturnType,
    noticeTimeTypes: noticeTimeTypes.length ? noticeTimeTypes : ['AUDIT'],
    level: offeredLevels().filter((level) => level === 'LEVEL_1'),
    effectiveDate: dayjs(serverNow()).format('YYYY-MM-DD HH:mm:ss'),
  };
}

/** Chooses the branches, the time and the kinds of prices. */
function Preselect() {
  const [chosen, setChosen] = useState(begin);
  const change = (changes: Partial<PriceAdjustmentDraft>) => setChosen((held) => ({ ...held, ...changes }));
  const { appliedBranches, effectiveDate, invalidTime, level, noticeTimeTypes, priceAdjustmentReturnType } = chosen;
  const isElsewhere = isUtc();
  const now = dayjs(serverNow());

  const start = () => {
    if (!mayAdjustPrices('编辑')) return Modal.error(noRight());
    draftOf(posPriceAdjustmentSlice).set(chosen);
    goToPriceGoods();
  };

  /** Prices that would already have ended get the newly chosen end. */
  const goOn = (draft: PriceAdjustmentDraft) => {
    if (invalidTime && isOver(draft)) draftOf(posPriceAdjustmentSlice).set({ ...draft, effectiveDate, invalidTime });
    goToPriceGoods();
  };

  return (
    <HeaderForm
      isComplete={appliedBranches.length > 0 && level.length > 0 && noticeTimeTypes.length > 0}
      onStart={start}
      unfinished={{ ...unfinishedPrices, goOn }}
    >
      <PickItem
        title={$t({ defaultMessage: '应用门店' })}
        extra={appliedBranches.map(({ branchName }) => branchName).join(',')}
        pick={() => pickBranches({ data: branchesWithTills(), value: appliedBranches })}
        onChange={(branches) =>
          change({ appliedBranches: branches.map(({ branchNum, branchName }) => ({ branchNum, branchName })) })
        }
      />
      <DatePickerItem
        mode="date"
        title={$t({ defaultMessage: '生效日期' })}
        disabled={isElsewhere}
        minDate={now.startOf('day').toDate()}
        maxDate={now.add(3, 'year').toDate()}
        value={effectiveDate}
        onChange={(day) => change({ effectiveDate: startOn(day), invalidTime: '' })}
      />
      <PickItem
        title={$t({ defaultMessage: '调整级别' })}
        extra={chosenNames(levelNames(), level)}
        pick={() => pickPriceLevels(level)}
        onChange={(levels) => change({ level: levels })}
      />
      {!isElsewhere && (
        <>
          <DatePickerItem
            mode="date"
            title={$t({ defaultMessage: '失效日期' })}
            placeholder={$t({ defaultMessage: '非必填' })}
            {...lastDays(effectiveDate)}
            value={invalidTime}
            onChange={(day) => change({ invalidTime: startOn(day) })}
            dismissText={$t({ defaultMessage: '清空' })}
            onDismiss={() => change({ invalidTime: '' })}
          />
          <PickItem
            title={$t({ defaultMessage: '失效后价格' })}
            extra={returnTypeNames()[priceAdjustmentReturnType]}
            pick={() => choose($t({ defaultMessage: '选择失效后价格' }), optionsOf(returnTypeNames()))}
            onChange={(type) => change({ priceAdjustmentReturnType: type })}
          />
        </>
      )}
      <PickItem
        title={$t({ defaultMessage: '发送通知时间' })}
        disabled={isElsewhere}
        extra={chosenNames(noticeNames(), noticeTimeTypes)}
        pick={() => pickNoticeTimes(noticeTimeTypes)}
        onChange={(times) => change({ noticeTimeTypes: times })}
      />
    </HeaderForm>
  );
}

export const StackScreen = defineScreen({
  name: 'retail/pos-price-adjustment/preselect',
  component: Preselect,
  options: { title: $t({ defaultMessage: '商品调价' }) },
});
