import { createContext, type ReactNode, use, useRef, useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { pressedBySpace } from '#/components/button/spaceKey';
import { Layer } from '#/components/overlay/Layer';
import { measureInHost, Overlay, type PlaceInHost } from '#/components/overlay/overlayHost';
import { scaleSize } from '#/components/theme/sizeScale';
import {
  background_color,
  border_radius,
  bottom_border_color,
  whitespace,
  whitespace_lg,
  whitespace_xs,
} from '#/components/theme/themeTokens';
import { $t } from '#/services/text/intl';

const CloseMenu = createContext(() => {});

interface Props {
  /** The content of the button that opens the menu. */
  children: ReactNode;
  /** The menu's rows. */
  overlay: ReactNode;
  /** The name of a button without text. */
  'aria-label'?: string;
}

/** A small menu under the element that is pressed. */
function Menu({ children, overlay, 'aria-label': label }: Props) {
  const anchor = useRef<View>(null);
  const [place, setPlace] = useState<PlaceInHost>();
  const close = () => setPlace(undefined);
  const pressBack = () => {
    close();
    return true;
  };
  return (
    <>
      <Pressable
        ref={anchor}
        role="button"
        aria-label={label}
        aria-expanded={!!place}
        onPress={() => measureInHost(anchor.current, setPlace)}
      >
        {children}
      </Pressable>
      {place && (
        <Overlay>
          <Layer open onBack={pressBack}>
            <Pressable
              role="button"
              aria-label={$t({ defaultMessage: '关闭弹窗' })}
              tabIndex={-1}
              onPress={close}
              style={styles.backdrop}
            />
            <View style={[styles.arrow, arrowPlace(place)]} />
            <View role="menu" aria-label={label} style={[styles.menu, menuPlace(place)]}>
              <CloseMenu value={close}>{overlay}</CloseMenu>
            </View>
          </Layer>
        </Overlay>
      )}
    </>
  );
}

interface ItemProps {
  onPress?: () => void;
  /** No line under the row. */
  noBorder?: boolean;
  children?: ReactNode;
}

/** A row of the menu. A press closes the menu first. */
function Item({ onPress, noBorder = false, children }: ItemProps) {
  const close = use(CloseMenu);
  const press = () => {
    close();
    onPress?.();
  };
  return (
    <Pressable
      role="menuitem"
      disabled={!onPress}
      {...pressedBySpace(press)}
      onPress={press}
      style={({ pressed }) => [styles.item, !noBorder && styles.line, pressed && styles.pressed]}
    >
      {children}
    </Pressable>
  );
}

export const Popover = Object.assign(Menu, { Item });

const WIDTH = scaleSize(240);
const ARROW = { width: whitespace, height: whitespace / 2 };

const centre = ({ x, width }: PlaceInHost) => x + width / 2;
/** Near the bottom of the screen the menu opens upwards. */
const opensUp = ({ y, height, host }: PlaceInHost) => y > host.height * 0.7 && y + height > host.height - WIDTH;
const beside = (place: PlaceInHost, gap: number) =>
  opensUp(place) ? { bottom: place.host.height - place.y + gap } : { top: place.y + place.height + gap };

const menuPlace = (place: PlaceInHost) => ({
  ...beside(place, ARROW.height),
  left: Math.max(whitespace_xs, Math.min(centre(place) - WIDTH / 2, place.host.width - WIDTH - whitespace_xs)),
});
const arrowPlace = (place: PlaceInHost) => ({
  ...beside(place, 0),
  left: centre(place) - ARROW.width / 2,
  transform: [{ rotate: opensUp(place) ? '180deg' : '0deg' }],
});

const styles = StyleSheet.create({
  backdrop: { position: 'absolute', inset: 0, backgroundColor: 'rgba(0, 0, 0, 0.1)', cursor: 'auto' },
  arrow: {
    position: 'absolute',
    borderLeftWidth: ARROW.width / 2,
    borderRightWidth: ARROW.width / 2,
    borderBottomWidth: ARROW.height,
    borderColor: 'transparent',
    borderBottomColor: '#fff',
  },
  menu: {
    position: 'absolute',
    width: WIDTH,
    backgroundColor: '#fff',
    borderRadius: border_radius,
    overflow: 'hidden',
  },
  item: {
    minHeight: scaleSize(72),
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: whitespace_lg,
    paddingVertical: whitespace_xs,
  },
  line: { borderBottomWidth: StyleSheet.hairlineWidth, borderBottomColor: bottom_border_color },
  pressed: { backgroundColor: background_color },
});
