import { useState } from 'react';

export interface Selection<Item> {
  /** In the order in which they were chosen. */
  items: Item[];
  has: (item: Item) => boolean;
  /** Whether all of these are chosen. False for an empty list. */
  hasAll: (items: readonly Item[]) => boolean;
  /** Adds or removes the item. Where only one can be chosen, it replaces the other. */
  press: (item: Item) => void;
  /** Replaces the selection. */
  choose: (items: readonly Item[]) => void;
}

/**
 * The selection in a list. Items are compared by key. Those of `value` stay the same objects, also when they are removed
 * and chosen again, as they may hold more than the list.
 */
export function useSelection<Item>(
  value: readonly Item[],
  keyOf: (item: Item) => unknown,
  multiple = true,
): Selection<Item> {
  const byKey = (items: readonly Item[]) => new Map(items.map((item) => [keyOf(item), item]));
  const [given] = useState(() => byKey(value));
  const [chosen, setChosen] = useState(given);
  const known = (item: Item) => given.get(keyOf(item)) ?? item;
  const has = (item: Item) => chosen.has(keyOf(item));
  return {
    items: [...chosen.values()],
    has,
    hasAll: (items) => items.length > 0 && items.every(has),
    press(item) {
      setChosen((latest) => {
        if (!multiple) return byKey([item]);
        const next = new Map(latest);
        if (!next.delete(keyOf(item))) next.set(keyOf(item), known(item));
        return next;
      });
    },
    choose: (items) => setChosen(byKey(items.map(known))),
  };
}
