import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { PressArea, RemoveArea } from '#/components/button/PressArea';
import { useAppInfo } from '#/components/hooks/useAppInfo';
import { Card } from '#/components/page/Card';
import { Page } from '#/components/page/Page';
import { Icon } from '#/components/text/Icon';
import { Text } from '#/components/text/Text';
import { scaleFont, scaleSize } from '#/components/theme/sizeScale';
import { error_color, primary_color, whitespace, whitespace_xs } from '#/components/theme/themeTokens';
import { getApps, getUsalApps, getUsalReports } from '#/screens/homepage/tiles/appMap';
import { toggleUsual, type UsualList } from '#/screens/homepage/usual/frequentTiles';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { TileFace } from '#/trade/tiles/TileRow';
import type { AppTile } from '#/trade/tiles/tile';

interface Props {
  list: UsualList;
  /** Shown beside the title of the chosen tiles. */
  action?: ReactNode;
}

/** Shows the chosen tiles above all available ones. The button on a tile adds or removes it. */
export function EditApps({ list, action }: Props) {
  const state = useAppInfo(({ user, unionUser, setting, basicData, preferences }) => ({
    user,
    unionUser,
    setting,
    basicData,
    preferences,
  }));
  const isReport = list === 'usalReports';
  const sections = useSession(() => getApps(isReport ? 'report' : 'app'));
  const chosen = (isReport ? getUsalReports : getUsalApps)(state);
  const keys = new Set(chosen.map(({ key }) => key));

  const drawTiles = (tiles: AppTile[], Sign: typeof PressArea) => (
    <View style={styles.tiles}>
      {tiles.map((tile) => (
        <Item
          key={tile.key}
          tile={tile}
          Sign={Sign}
          isChosen={keys.has(tile.key)}
          onPress={() => toggleUsual(list, tile.key)}
        />
      ))}
    </View>
  );
  return (
    <Page>
      <Card
        header={
          <View style={styles.header}>
            <Text role="heading" size="h2" color="dark" fontWeight="bold">
              {$t({ defaultMessage: '常用' })}
            </Text>
            {action}
          </View>
        }
      >
        <ScrollView style={styles.chosen}>{drawTiles(chosen, RemoveArea)}</ScrollView>
      </Card>
      <ScrollView style={styles.all}>
        {sections.map(({ title, content }) => (
          <Card key={title} header={title}>
            {drawTiles(content, PressArea)}
          </Card>
        ))}
      </ScrollView>
    </Page>
  );
}

interface ItemProps {
  tile: AppTile;
  /**
   * The press area of the button on the tile. On chosen tiles it ignores a second tap, as the next tile has moved
   * there.
   */
  Sign: typeof PressArea;
  isChosen: boolean;
  onPress: () => void;
}

function Item({ tile, Sign, isChosen, onPress }: ItemProps) {
  const { name } = tile;
  return (
    <View style={styles.tile}>
      <TileFace tile={tile} color="dark" />
      <Sign
        aria-label={
          isChosen ? $t({ defaultMessage: '移除{name}' }, { name }) : $t({ defaultMessage: '添加{name}' }, { name })
        }
        onPress={onPress}
        style={[styles.sign, isChosen && styles.minus]}
      >
        <Icon name={isChosen ? 'minus' : 'plus'} size={scaleFont(22)} color="#fff" />
      </Sign>
    </View>
  );
}

const SIGN = scaleSize(36);

const styles = StyleSheet.create({
  header: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  // Leaves space for the tiles that can be added.
  chosen: { maxHeight: scaleSize(520) },
  all: { flex: 1, marginTop: whitespace, backgroundColor: '#fff' },
  tiles: { flexDirection: 'row', flexWrap: 'wrap' },
  tile: { width: '25%', alignItems: 'center', gap: whitespace_xs, paddingVertical: whitespace_xs },
  sign: {
    position: 'absolute',
    top: 0,
    right: scaleSize(22),
    width: SIGN,
    height: SIGN,
    borderRadius: SIGN / 2,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: primary_color,
  },
  minus: { backgroundColor: error_color },
});
