import { lazy, type ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { RemoveArea } from '#/components/button/PressArea';
import { Later } from '#/components/page/Later';
import { Icon } from '#/components/text/Icon';
import { $t } from '#/services/text/intl';
import type { MallMedia } from '#/trade/mall/media/uploads';

/** Loaded on demand, as the player is large and most records have no film. */
const LoopingFilm = lazy(() => import('#/devices/pictures/LoopingFilm'));

interface Props {
  value: readonly MallMedia[];
  /** The size of one film. */
  imageStyle?: StyleProp<ViewStyle>;
  /** Without it nothing can be removed. */
  onRemove?: (film: MallMedia, place: number) => void;
  /** Laid over a film, such as how much of it has been sent. */
  cover?: (place: number) => ReactNode;
  /** Stands behind the last film, such as a button that adds one. */
  children?: ReactNode;
}

/** Films that play by themselves. */
export function VideoList({ value, imageStyle, onRemove, cover, children }: Props) {
  return (
    <View style={styles.rows}>
      {value.map((film, place) => (
        <View key={film.upload ?? `${place} ${film.url}`} style={[styles.tile, imageStyle]}>
          <Later part="film">
            <LoopingFilm url={film.url} />
          </Later>
          {cover?.(place)}
          {onRemove && (
            <RemoveArea
              aria-label={$t({ defaultMessage: '移除视频' })}
              onPress={() => onRemove(film, place)}
              style={styles.remove}
            >
              <Icon name="delete" size={30} color="#fff" />
            </RemoveArea>
          )}
        </View>
      ))}
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  rows: { flexDirection: 'row', flexWrap: 'wrap' },
  // The tile has a size also while its film loads or can't be played, so that it can be removed.
  tile: { width: 100, height: 100, overflow: 'hidden', backgroundColor: '#666' },
  remove: { position: 'absolute', top: 0, right: 0, opacity: 0.6 },
});
