import { type Change, type FormRow, handedBack } from '#/components/form/formRows';
import { pickFrom } from '#/components/picker/pickFrom';
import type { MallOption } from '#/services/mall/mall';
import type { RouteName } from '#/services/navigation/routes';
import type { HeldActivity } from '#/trade/mall/activity/activityFields';

/** What the screen for a part of an activity is opened with. It works on a copy. */
export type PartParams<Draft> = {
  /** As the activity was opened; as it comes unless given. */
  opened?: Draft;
  /** The user may look at it. */
  readOnly?: boolean;
  /** The levels of the mall, where they are known. */
  memberList?: readonly MallOption[];
  /** Gets the whole activity. */
  onChange: (activity: Draft) => void;
} & ({ valueData: Draft } | { item: Draft } | { value: Draft });

/** The activity, by whichever name it comes. */
export const activityIn = <Draft>(params: PartParams<Draft>): Draft => {
  if ('valueData' in params) return params.valueData;
  return 'item' in params ? params.item : params.value;
};

/** Opens the screen for a part of an activity. What has changed elsewhere meanwhile stays. */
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
