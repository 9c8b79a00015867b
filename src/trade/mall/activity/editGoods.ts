import { confirm } from '#/components/overlay/ask';
import type { RouteName } from '#/services/navigation/routes';
import { type Activity, type ActivityGoods, hasBegun, isSameLine, mergePicked } from '#/trade/mall/activity/activity';
import { type ListName, linesIn, listIn, wasThere } from '#/trade/mall/activity/activityFields';
import type { ActivityForm } from '#/trade/mall/activity/activityForm';
import { editPart } from '#/trade/mall/activity/editPart';
import { type Scoped, scopeLines, withLines } from '#/trade/mall/activity/goodsScope';
import { pickPromotionGoods } from '#/trade/mall/goods/promotionGoods';

type Lines = readonly ActivityGoods[];

interface Changes {
  lines: Lines;
  /** Replaces the lines. Every removal goes through this function. */
  put: (update: (held: Lines) => ActivityGoods[]) => void;
  isEditable: boolean;
  /** Lines that can't be taken out. */
  isKept?: (line: ActivityGoods) => boolean;
  /** Other variants that can't be ticked. */
  disabledIds?: readonly number[];
  /** Turns the ticked goods into lines. */
  merge?: (picked: Lines, held: Lines) => ActivityGoods[];
}

/** The ways to change a list of goods. */
const editLines = ({ isEditable, isKept = () => false, disabledIds = [], merge = mergePicked, ...list }: Changes) => ({
  ...list,
  pick: async () => {
    const kept = list.lines.filter(isKept).map(({ variant_id }) => variant_id);
    const params = { value: list.lines, disabledIds: [...disabledIds, ...kept] };
    const picked = await pickPromotionGoods<ActivityGoods>(params);
    if (picked) list.put((held) => merge(picked, held));
  },
  remove: (line: ActivityGoods) =>
    isEditable && !isKept(line) ? () => list.put((held) => held.filter((each) => each !== line)) : undefined,
});

/** Edits the goods that take part in an activity, or those that are excluded. */
export const editScope = <Draft extends Scoped>({ record, isEditable, change }: ActivityForm<Draft>) =>
  editLines({
    isEditable,
    lines: scopeLines(record.scope),
    put: (update) => change((held) => ({ ...held, scope: withLines(held.scope, update(scopeLines(held.scope))) })),
  });

interface Look extends Pick<Changes, 'disabledIds' | 'merge'> {
  list?: ListName;
  /** The screen for one line. */
  settings?: RouteName;
}

/** Edits the goods that an activity sells. */
export function editGoods<Draft extends Activity>(
  form: ActivityForm<Draft>,
  { list = 'products', settings, ...look }: Look = {},
) {
  const { kind, record, opened, isEditable, change } = form;
  const { stays, removalQuestion, fresh, isSettled } = listIn(kind, list);
  const lines = linesIn(record, list);
  const known = linesIn(opened, list).filter((line) => hasBegun(record) || !isSettled?.(line));
  const isGone = (left: Lines) =>
    lines.some((line) => wasThere(form, list, line) && !left.some((each) => isSameLine(each, line)));
  const alter = async (update: (held: Draft) => Draft) => {
    if (!removalQuestion || !isGone(linesIn(update(record), list)) || (await confirm(removalQuestion())))
      change(update);
  };
  const open = async (line: ActivityGoods) => {
    const edited = await editPart(settings!, form, isEditable, { index: lines.indexOf(line) });
    if (edited) await alter((held) => ({ ...held, ...edited(held) }));
  };
  return {
    ...editLines({
      lines,
      isEditable,
      isKept: (line) => !!stays && wasThere(form, list, line),
      put: (update) => alter((held) => ({ ...held, [list]: update(linesIn(held, list)) })),
      merge: (picked, held) => mergePicked(picked, [...held, ...known], fresh && ((line) => fresh(line, form))),
      ...look,
    }),
    open: settings && ((line: ActivityGoods) => void open(line)),
  };
}
