import { useEffect, useRef, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { Header } from '#/components/header/Header';
import { useDebounce } from '#/components/hooks/useDebounce';
import { SearchBar } from '#/components/list/SearchBar';
import { CardView } from '#/components/page/CardView';
import { Page } from '#/components/page/Page';
import { Text } from '#/components/text/Text';
import { scaleFont } from '#/components/theme/sizeScale';
import { whitespace, whitespace_lg } from '#/components/theme/themeTokens';
import { offerSupplierApp } from '#/screens/homepage/supplierApp';
import { getApps, type TileKind } from '#/screens/homepage/tiles/appMap';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { mentions } from '#/services/text/mentions';
import { TileRow } from '#/trade/tiles/TileRow';
import type { AppSection } from '#/trade/tiles/tile';

/** Returns all tiles whose name contains the text, on one card. */
const findTiles = (sections: AppSection[], text: string): Pick<AppSection, 'title' | 'content'> => ({
  title: $t({ defaultMessage: '搜索结果' }),
  content: sections.flatMap(({ content }) => content).filter(({ name }) => mentions(text, name)),
});

function AppList({ kind, title }: { kind: TileKind; title: string }) {
  const sections = useSession(() => getApps(kind));
  const [text, setText] = useState('');
  const search = useDebounce(setText, 300);
  const hasOffered = useRef(false);
  useEffect(() => {
    // Effects also run when the tab is shown again, but the offer is made once.
    if (!hasOffered.current) void offerSupplierApp();
    hasOffered.current = true;
  }, []);

  return (
    <Page>
      <Header title={title} />
      <SearchBar placeholder={$t({ defaultMessage: '输入模块名称查询' })} onChange={search} />
      {sections.length === 0 ? (
        <View style={styles.nothing}>
          <Text size={scaleFont(36)} color="light" style={styles.centred}>
            {$t({ defaultMessage: '权限尚未勾选，请于后台角色中选择相关权限' })}
          </Text>
        </View>
      ) : (
        <ScrollView contentContainerStyle={styles.cards} keyboardShouldPersistTaps="handled">
          {(text ? [findTiles(sections, text)] : sections).map((section) => (
            <CardView key={section.title} style={styles.card}>
              <Text role="heading" size="h2" color="dark" fontWeight="bold">
                {section.title}
              </Text>
              <TileRow tiles={section.content} perRow={4} />
            </CardView>
          ))}
        </ScrollView>
      )}
    </Page>
  );
}

export const Apps = () => <AppList kind="app" title={$t({ defaultMessage: '应用' })} />;
export const Reports = () => <AppList kind="report" title={$t({ defaultMessage: '数据' })} />;

const styles = StyleSheet.create({
  cards: { gap: whitespace, padding: whitespace_lg, paddingTop: 0 },
  card: { gap: whitespace, padding: whitespace_lg },
  nothing: { flex: 1, justifyContent: 'center', padding: whitespace_lg * 2 },
  centred: { textAlign: 'center' },
});
