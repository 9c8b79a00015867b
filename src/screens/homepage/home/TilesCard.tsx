import { StyleSheet, View } from 'react-native';
import { Carousel } from '#/components/page/Carousel';
import { scaleSize } from '#/components/theme/sizeScale';
import { whitespace } from '#/components/theme/themeTokens';
import { HomeCard, Nothing } from '#/screens/homepage/home/HomeCard';
import type { RouteName } from '#/services/navigation/routes';
import { inGroupsOf } from '#/services/platform/inGroupsOf';
import { $t } from '#/services/text/intl';
import { TileRow } from '#/trade/tiles/TileRow';
import type { AppTile } from '#/trade/tiles/tile';

const PER_ROW = 5;

/** Shows the user's frequent tiles, on several pages if they don't fit on one. */
export function TilesCard({ title, editor, tiles }: { title: string; editor: RouteName; tiles: AppTile[] }) {
  const pages = inGroupsOf(PER_ROW, tiles);
  return (
    <HomeCard title={title} editor={editor}>
      {pages.length === 0 && <Nothing>{$t({ defaultMessage: '暂无内容' })}</Nothing>}
      {pages.length === 1 && <TileRow tiles={tiles} perRow={PER_ROW} />}
      {pages.length > 1 && (
        <Carousel style={styles.pages}>
          {pages.map((page) => (
            <View key={page[0]!.key} style={styles.page}>
              <TileRow tiles={page} perRow={PER_ROW} />
            </View>
          ))}
        </Carousel>
      )}
    </HomeCard>
  );
}

const styles = StyleSheet.create({
  // Removes the card's distance, as the dots have their own.
  pages: { marginBottom: -whitespace },
  page: { paddingBottom: scaleSize(48) },
});
