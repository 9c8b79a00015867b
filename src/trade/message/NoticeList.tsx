import { StyleSheet, View } from 'react-native';
import { useLoad } from '#/components/hooks/useLoad';
import { VirtualList } from '#/components/list/VirtualList';
import { Loaded } from '#/components/page/Loaded';
import { NoData } from '#/components/page/NoData';
import { Page } from '#/components/page/Page';
import { ShadowCard } from '#/components/page/ShadowCard';
import { Text } from '#/components/text/Text';
import { whitespace, whitespace_xs } from '#/components/theme/themeTokens';
import type { ScreenNavigation } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { shortTime } from '#/trade/message/messageRules';
import type { CenterNotice } from '#/trade/message/messages';
import { noticeTime, pinnedFirst } from '#/trade/message/notices';
import { useOpenNotice } from '#/trade/message/useOpenNotice';

interface Props {
  navigation: ScreenNavigation;
  find: () => Promise<CenterNotice[]>;
}

/** The notices of head office, with pinned ones first. */
export function NoticeList({ navigation, find }: Props) {
  const found = useLoad(find);
  const open = useOpenNotice(navigation);

  return (
    <Page>
      <Loaded from={found} empty={<NoData text={$t({ defaultMessage: '暂无公告' })} />}>
        {(notices) => (
          <VirtualList
            data={pinnedFirst(notices)}
            keyExtractor={({ noticeId }) => String(noticeId)}
            contentContainerStyle={styles.list}
            renderItem={({ item }) => (
              <ShadowCard vertical="large" onPress={() => open(item)}>
                {item.noticeTop && (
                  <Text size="sm" color="error" fontWeight="bold" style={styles.pin}>
                    {$t({ defaultMessage: '置顶', description: 'state' })}
                  </Text>
                )}
                <View style={styles.line}>
                  <Text size="h3" color="dark" numberOfLines={1} style={styles.title}>
                    {item.noticeTitle}
                  </Text>
                  <Text color="light" style={styles.time}>
                    {shortTime(noticeTime(item))}
                  </Text>
                </View>
              </ShadowCard>
            )}
          />
        )}
      </Loaded>
    </Page>
  );
}

const styles = StyleSheet.create({
  list: { flexGrow: 1, paddingBottom: whitespace },
  pin: { marginBottom: whitespace_xs },
  line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: whitespace },
  title: { flexShrink: 1 },
  time: { flexShrink: 0 },
});
