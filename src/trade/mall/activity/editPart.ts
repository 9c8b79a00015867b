import { type Change, type FormRow, handedBack } from '#/components/form/formRows';
import { pickFrom } from '#/components/picker/pickFrom';
import type { MallOption } from '#/services/mall/mall';
import type { RouteName } from '#/services/navigation/routes';
import type { HeldActivity } from '#/trade/mall/activity/activityFields';

/** The parameters of the screen for a part of an activity, which works on a copy. */
export type PartParams<Draft> = {
  /** The activity as it was opened; the passed one unless given. */
  opened?: Draft;
  /** The user may only look at it. */
  readOnly?: boolean;
  /** The levels of the mall, if they have been read. */
  memberList?: readonly MallOption[];
  /** Called with the whole activity. */
  onChange: (activity: Draft) => void;
} & ({ valueData: Draft } | { item: Draft } | { value: Draft });

/** Returns the activity, whichever of the parameters holds it. */
export const activityIn = <Draft>(params: PartParams<Draft>): Draft => {
  if ('valueData' in params) return params.valueData;
  return 'item' in params ? params.item : params.value;
};

/** Opens the screen for a part of an activity. Changes made elsewhere meanwhile are kept. */
export const editPart = <Draft extends object>(
  route: RouteName,
  { record, opened, names }: HeldActivity<Draft>,
  isEditable: boolean,
  more?: object,
): Promise<Change<Draft> | undefined> =>
  handedBack(
    record,
    pickFrom<[Draft]>(route, {
      valueData: record,
      opened,
      memberList: names?.levels,
      readOnly: !isEditable,
      ...more,
    }).then((answer) => answer?.[0]),
  );

/** The row of a part that has a screen of its own. */
export const partRow = <Draft extends object>(
  held: HeldActivity<Draft>,
  title: string,
  route: RouteName,
  { more, ...look }: { text?: string; placeholder?: string; required?: boolean; more?: object } = {},
): FormRow<Draft> => ({
  type: 'link',
  title,
  readable: true,
  ...look,
  open: (isEditable) => editPart(route, held, isEditable, more),
});
