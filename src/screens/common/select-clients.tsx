import { useEffect, useRef, useState } from 'react';
import { ActionFooter } from '#/components/button/ActionFooter';
import { useDebounce } from '#/components/hooks/useDebounce';
import { useFilter } from '#/components/hooks/useFilter';
import { useSelection } from '#/components/hooks/useSelection';
import { ListView, type ListViewRef } from '#/components/list/ListView';
import { SearchBar } from '#/components/list/SearchBar';
import { SearchBarFilter } from '#/components/list/SearchBarFilter';
import { Page } from '#/components/page/Page';
import { ChoiceRow } from '#/components/picker/ChoiceRow';
import { pickOptions } from '#/components/picker/pickers';
import { ChosenCount } from '#/components/text/ChosenCount';
import { paging } from '#/services/http/paging';
import { closeScreen } from '#/services/navigation/closeScreen';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { getClients, type WholesaleClient } from '#/services/partners/partners';
import { ownRegions } from '#/services/partners/regions';
import { getClientTypes } from '#/services/partners/wholesaleClients';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';

export interface Params {
  value?: Option[];
  onChange?: (clients: Option[]) => void;
  /** Whether the clients can be narrowed to a type. */
  showClientType?: boolean;
}

const asOption = ({ clientName, clientFid }: WholesaleClient): Option => ({ label: clientName, value: clientFid });

const findTypes = async (): Promise<Option[]> =>
  (await getClientTypes()).map(({ clientTypeName }) => ({ value: clientTypeName, label: clientTypeName }));

function SelectClients({ navigation, route }: ScreenProps<Params>) {
  const { value = [], onChange, showClientType = false } = route.params ?? {};
  const user = useSession((state) => state.user);
  const chosen = useSelection(value, (client) => client.value);
  const [keywords, setKeywords] = useState('');
  const search = useDebounce(setKeywords, 300);
  const list = useRef<ListViewRef<WholesaleClient>>(null);

  const filter = useFilter<{ clientTypes: Option[] }>({
    defaultValue: { clientTypes: [] },
    data: [
      {
        key: 'clientTypes',
        label: $t({ defaultMessage: '客户分类' }),
        type: 'multi-select',
        group: ({ clientTypes }) =>
          pickOptions({
            title: $t({ defaultMessage: '选择客户分类' }),
            value: clientTypes,
            multiple: false,
            fetch: findTypes,
          }),
      },
    ],
  });
  const clientType = filter.state.clientTypes[0]?.label;

  useEffect(() => void list.current?.fetch(), [keywords, clientType]);

  const confirm = () => {
    onChange?.(chosen.items);
    closeScreen(navigation, route);
  };

  return (
    <Page>
      <SearchBar
        placeholder={$t({ defaultMessage: '输入名称查询' })}
        onChange={search}
        right={showClientType && <SearchBarFilter onPress={filter.toggleModal} />}
      />
      <ListView
        ref={list}
        limit={30}
        extraData={chosen.items}
        fetch={({ page, limit }) =>
          getClients({
            clientType,
            ...paging(page, limit),
            queryField: keywords,
            branchNum: user.branchNum,
            regionNums: ownRegions(),
          })
        }
        keyExtractor={({ clientFid }) => clientFid}
        renderItem={({ item }) => (
          <ChoiceRow multiple chosen={chosen.has(asOption(item))} onPress={() => chosen.press(asOption(item))}>
            {item.clientName}
          </ChoiceRow>
        )}
      />
      <ActionFooter
        left={<ChosenCount count={chosen.items.length} />}
        actions={[
          { text: $t({ defaultMessage: '清空' }), type: 'warning', onPress: () => chosen.choose([]) },
          { text: $t({ defaultMessage: '确定' }), type: 'primary', onPress: confirm },
        ]}
      />
      {filter.modal}
    </Page>
  );
}

export const StackScreen = defineScreen({
  name: 'common/select-clients',
  component: SelectClients,
  options: { title: $t({ defaultMessage: '选择客户' }) },
});
