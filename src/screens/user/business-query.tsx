import { List } from '#/components/List';
import { Page } from '#/components/Page';
import { PickerItem } from '#/components/PickerItem';
import { $t } from '#/services/intl';
import { defineScreen } from '#/services/screenDefinition';
import { type Preferences, setItem } from '#/services/session/preferences';
import { dispatch, useSession } from '#/services/session/session';
import { dateTypes, type Option } from '#/services/sharedEnums';

type Settings = Preferences['filter'];
type DatedList = 'requestOrders' | 'transferInOrders' | 'transferOutOrders' | 'wholesaleIner';

const lists = (): { title: string; list: DatedList }[] => [
  { title: $t({ defaultMessage: '要货单' }), list: 'requestOrders' },
  { title: $t({ defaultMessage: '调入单' }), list: 'transferInOrders' },
  { title: $t({ defaultMessage: '调出单' }), list: 'transferOutOrders' },
  { title: $t({ defaultMessage: '内部申请单' }), list: 'wholesaleIner' },
];

interface Props {
  title: string;
  data: readonly Option<number>[];
  path: [list: DatedList, field: 'date'];
  source: Settings;
  /** Gets all settings, with this one changed. */
  onChange: (settings: Settings) => void;
}

/** Lets choose one value within the settings. */
const Picker = ({ path: [list, field], source, onChange, data, ...rest }: Props) => (
  <PickerItem
    {...rest}
    data={data}
    value={source[list]?.[field] ?? data[0]?.value}
    onChange={(chosen) => onChange({ ...source, [list]: { ...source[list], [field]: chosen } })}
  />
);

/** Which days each list of orders shows when it opens. */
function QueryTime() {
  const filter = useSession(({ preferences }) => preferences.filter);
  const periods = dateTypes().slice(0, 3);
  return (
    <Page>
      <List>
        {lists().map(({ title, list }) => (
          <Picker
            key={list}
            title={title}
            data={periods}
            path={[list, 'date']}
            source={filter}
            onChange={(changed) => dispatch(setItem({ filter: changed }))}
          />
        ))}
      </List>
    </Page>
  );
}

export const StackScreen = defineScreen({
  name: 'user/business-query',
  component: QueryTime,
  options: () => ({ title: $t({ defaultMessage: '业务单据查询时间' }) }),
});
