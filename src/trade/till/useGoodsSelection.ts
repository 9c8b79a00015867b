import { useState } from 'react';
import { useLatest } from '#/components/hooks/useLatest';
import { useRequest } from '#/components/hooks/useRequest';
import { type ChosenGoods, entriesOf, type GoodsSelection, isChosen } from '#/trade/till/goodsSelection';
import type { PricedGoods } from '#/trade/till/retailGoods';

/**
 * Returns the chosen goods for one screen. `onChange` is called after each change, so the choice isn't lost when the
 * user leaves the screen.
 */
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
