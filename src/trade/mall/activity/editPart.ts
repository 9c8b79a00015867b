import { type Change, changedIn, picked } from '#/components/form/formRows';
import { pickFrom } from '#/components/picker/pickFrom';
import type { RouteName } from '#/services/navigation/routes';
import type { Activity } from '#/trade/mall/activity/activity';

/** What the screen for a part of an activity is opened with. It works on a copy. */
export interface PartParams<Draft extends Activity> {
  valueData: Draft;
  /** The user may look at it. */
  readOnly?: boolean;
  /** Gets the whole activity. */
  onChange: (activity: Draft) => void;
}

/** Opens the screen for a part of an activity. What has changed elsewhere meanwhile stays. */
export const editPart = <Draft extends Activity>(
  route: RouteName,
  valueData: Draft,
  params: { readOnly: boolean; index?: number },
): Promise<Change<Draft> | undefined> =>
  picked(
    pickFrom<[Draft]>(route, { valueData, ...params }).then((answer) => answer?.[0]),
    changedIn(valueData),
  );
