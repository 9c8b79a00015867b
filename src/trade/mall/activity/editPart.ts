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

interface Look {
  readOnly: boolean;
  index?: number;
  /** The name under which the screen takes the activity. */
  as?: 'valueData' | 'value' | 'item';
  /** What else the screen wants to know. */
  more?: object;
}

/** The same for screens that know the activity as `item`. */
export interface ItemParams<Draft extends Activity> {
  item: Draft;
  /** The user may look at it. */
  readOnly?: boolean;
  onChange: (activity: Draft) => void;
}

/** Opens the screen for a part of an activity. What has changed elsewhere meanwhile stays. */
export const editPart = <Draft extends Activity>(
  route: RouteName,
  valueData: Draft,
  { as = 'valueData', more, ...params }: Look,
): Promise<Change<Draft> | undefined> =>
  picked(
    pickFrom<[Draft]>(route, { [as]: valueData, ...params, ...more }).then((answer) => answer?.[0]),
    changedIn(valueData),
  );
