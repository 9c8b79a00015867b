import { useEffect, useRef, useState } from 'react';
import { Filter } from '#/components/filter/Filter';
import type { FilterField } from '#/components/filter/filterField';
import { useHeaderActions } from '#/components/header/useHeaderActions';
import { useDebounce } from '#/components/hooks/useDebounce';
import { ListView, type ListViewRef } from '#/components/list/ListView';
import { SearchBar } from '#/components/list/SearchBar';
import { SearchBarFilter } from '#/components/list/SearchBarFilter';
import { ModalView } from '#/components/overlay/ModalView';
import { Page } from '#/components/page/Page';
import { MessageRow } from '#/screens/message/MessageRow';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { MESSAGES_UPDATED } from '#/services/platform/appConstants';
import { deviceEvents } from '#/services/platform/deviceEvents';
import { useMay } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { recentDateTypes } from '#/services/text/sharedEnums';
import { findMessages, RECEIVED_FOLDERS, SENT_FOLDER } from '#/trade/message/findMessages';
import type { MessageBoard } from '#/trade/message/messages';
import { useOpenMessage } from '#/trade/message/useOpenMessage';

interface MessageFilter {
  dateType: 1 | 2 | 3;
  readFlag: 1 | 2 | 3;
}

const fields = (): FilterField<MessageFilter>[] => [
  { key: 'dateType', label: $t({ defaultMessage: '时间' }), group: recentDateTypes() },
  {
    key: 'readFlag',
    label: $t({ defaultMessage: '状态' }),
    group: [
      { value: 1, label: $t({ defaultMessage: '全部' }) },
      { value: 2, label: $t({ defaultMessage: '未读' }) },
      { value: 3, label: $t({ defaultMessage: '已读' }) },
    ],
  },
];

const spans = { 1: [3, 'day'], 2: [1, 'week'], 3: [1, 'month'] } as const;
const readFlags = { 1: undefined, 2: false, 3: true };

function MessageList({ navigation }: ScreenProps) {
  const list = useRef<ListViewRef<MessageBoard>>(null);
  const [filter, setFilter] = useState<MessageFilter>({ dateType: 3, readFlag: 1 });
  const [keywords, setKeywords] = useState('');
  const [isFiltering, setFiltering] = useState(false);
  const search = useDebounce(setKeywords, 300);

  const mayWrite = useMay('留言编辑');
  useHeaderActions(navigation, [
    { title: $t({ defaultMessage: '新增' }), disabled: !mayWrite, onPress: () => navigation.navigate('message/edit') },
  ]);
  useEffect(() => void list.current?.fetch(), [filter, keywords]);
  useEffect(() => deviceEvents.listen(MESSAGES_UPDATED, () => void list.current?.renew()), []);

  const open = useOpenMessage(navigation, (mail) => {
    const place = list.current?.data?.findIndex(({ messageBoardId }) => messageBoardId === mail.messageBoardId) ?? -1;
    list.current?.update(place, mail);
  });

  return (
    <Page>
      <SearchBar
        placeholder={$t({ defaultMessage: '输入留言主题、发件人查询' })}
        onChange={search}
        right={<SearchBarFilter onPress={() => setFiltering(!isFiltering)} />}
      />
      <ListView<MessageBoard>
        ref={list}
        limit={15}
        fetch={({ page, limit }) =>
          findMessages({
            folders: [...RECEIVED_FOLDERS, SENT_FOLDER],
            since: spans[filter.dateType],
            offset: (page - 1) * limit,
            limit,
            text: keywords,
            readFlag: readFlags[filter.readFlag],
          })
        }
        keyExtractor={({ messageBoardId }) => messageBoardId}
        renderItem={({ item }) => <MessageRow mail={item} onPress={() => open(item)} />}
      />
      <ModalView mountContainer="parent" visible={isFiltering} onClose={() => setFiltering(false)}>
        <Filter
          data={fields()}
          value={filter}
          onConfirm={(values) => {
            setFilter(values);
            setFiltering(false);
          }}
        />
      </ModalView>
    </Page>
  );
}

export const StackScreen = defineScreen({
  name: 'message/list',
  component: MessageList,
  options: { title: $t({ defaultMessage: '留言箱' }) },
});
