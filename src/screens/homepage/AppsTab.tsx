import { ScrollView, StyleSheet } from 'react-native';
import { CardView } from '#/components/CardView';
import { Header } from '#/components/Header';
import { useAppInfo } from '#/components/hooks/useAppInfo';
import { Page } from '#/components/Page';
import { Text } from '#/components/Text';
import { whitespace, whitespace_lg } from '#/components/themeTokens';
import { TileRow } from '#/screens/homepage/home/TileRow';
import { $t } from '#/services/intl';
import { getApps, type TileKind } from '#/store/tiles/appMap';

function Tiles({ kind, title }: { kind: TileKind; title: string }) {
  useAppInfo(({ user, unionUser, setting, basicData }) => [user, unionUser, setting, basicData]);
  return (
    <Page>
      <Header title={title} />
      <ScrollView contentContainerStyle={styles.list}>
        {getApps(kind).map((section) => (
          <CardView key={section.title} style={styles.card}>
            <Text size="h2" color="dark" fontWeight="bold">
              {section.title}
            </Text>
            <TileRow tiles={section.content} perRow={4} />
          </CardView>
        ))}
      </ScrollView>
    </Page>
  );
}

export const Apps = () => <Tiles kind="app" title={$t({ defaultMessage: '应用' })} />;
export const Reports = () => <Tiles kind="report" title={$t({ defaultMessage: '数据' })} />;

const styles = StyleSheet.create({
  list: { padding: whitespace_lg, gap: whitespace },
  card: { padding: whitespace_lg, gap: whitespace },
});
