import { useState } from 'react';
import { useLatest } from '#/components/hooks/useLatest';
import { useRequest } from '#/components/hooks/useRequest';
import { type ChosenGoods, entriesOf, type GoodsSelection, isChosen } from '#/trade/till/goodsSelection';
import type { PricedGoods } from '#/trade/till/retailGoods';

/** The choice of one of its screens. The opener has it at every moment, however the screen is left. */
export function useGoodsSelection({ branch, goods, onChange }: GoodsSelection) {
  const [chosen, setChosen] = useState(goods);
  const latest = useLatest(chosen);
  const change = (next: ChosenGoods[]) => {
    setChosen(next);
    onChange(next);
  };
  const { run: add } = useRequest((item: PricedGoods) => entriesOf(item, branch), {
    throttleInterval: 0,
    onSuccess: (entries) => change([...latest.current.filter((held) => !isChosen(entries, held)), ...entries]),
  });
  return { chosen, latest, change, add };
}
