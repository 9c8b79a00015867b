import {
  type ReactNode,
  useEffect,
  useEffectEvent,
  useId,
  useLayoutEffect,
  useRef,
  useState,
  useSyncExternalStore,
} from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { onBackKey } from '#/components/overlay/backKey';
import { holdKeys } from '#/components/overlay/covering';
import { useHasLayer } from '#/components/overlay/Layer';
import { wasUpperThirdPressed } from '#/components/overlay/lastPress';
import { addOverlay, removeOverlay } from '#/components/overlay/overlayHost';
import { asText } from '#/components/text/asText';
import { Icon } from '#/components/text/Icon';
import { Text } from '#/components/text/Text';
import { scaleFont, scaleSize } from '#/components/theme/sizeScale';
import { dark_color, font_size_h3, whitespace } from '#/components/theme/themeTokens';
import { createFollowers } from '#/services/platform/followers';

type Kind = 'plain' | 'success' | 'fail' | 'loading';

interface ToastRecord {
  content: ReactNode;
  /** Seconds. With 0 the toast stays until its key is removed. */
  duration?: number;
  /** Called at the end of the duration, not when the key is removed. */
  onClose?: () => void;
  /** Blocks touches on the screen below. */
  mask?: boolean;
}

/** The default duration in seconds: enough to read one line. */
const USUAL = 3;

/** The ids of all open toasts. Only the newest is visible, so that toasts don't overlap. */
let shown: readonly string[] = [];
const { follow, tell } = createFollowers();

function change(next: readonly string[]): void {
  shown = next;
  tell();
}

function Notice({ kind, content, duration, onEnd, mask }: ToastRecord & { kind: Kind; onEnd: () => void }) {
  const id = useId();
  const cover = useRef<View>(null);
  // Moves the notice down when it would hide the pressed element, such as the plus of a stepper.
  const [isLow] = useState(wasUpperThirdPressed);
  const isNewest = useSyncExternalStore(follow, () => shown.at(-1) === id);
  const hasLayer = useHasLayer();
  // A spinner is hidden while a dialog is open.
  const isHidden = !isNewest || (kind === 'loading' && hasLayer);
  const end = useEffectEvent(onEnd);

  useLayoutEffect(() => {
    change([...shown, id]);
    return () => change(shown.filter((other) => other !== id));
  }, [id]);
  useEffect(() => {
    if (!duration) return;
    const timer = setTimeout(() => end(), duration * 1000);
    return () => clearTimeout(timer);
  }, [duration]);
  useLayoutEffect(() => (mask ? holdKeys(cover.current) : undefined), [mask]);

  return (
    <View ref={cover} style={[styles.screen, isLow && styles.low, !mask && styles.open]}>
      <View role={kind === 'loading' ? undefined : 'alert'} style={[styles.box, isHidden && styles.hidden]}>
        {kind === 'loading' && <ActivityIndicator size="large" color="#fff" aria-labelledby={id} />}
        {kind === 'success' && <Icon name="check" size={scaleFont(64)} color="#fff" />}
        {kind === 'fail' && <Icon name="close" size={scaleFont(64)} color="#fff" />}
        <View id={id} style={styles.content}>
          {asText(content, { size: 'h3', color: '#fff', lineHeight: font_size_h3 * 1.5, style: styles.text })}
        </View>
      </View>
    </View>
  );
}

function raise(kind: Kind, { duration = USUAL, onClose, ...rest }: ToastRecord): number {
  const end = () => {
    removeOverlay(key);
    onClose?.();
  };
  const key = addOverlay(<Notice kind={kind} duration={duration} onEnd={end} {...rest} />);
  return key;
}

type Arguments = [content: ReactNode, duration?: number, onClose?: () => void, mask?: boolean];

const notice =
  (kind: Kind) =>
  (...[content, duration, onClose, mask]: Arguments): number =>
    raise(kind, { content, duration, onClose, mask });

const isRecord = (content: ReactNode | ToastRecord): content is ToastRecord =>
  typeof content === 'object' && content !== null && 'content' in content;

/** Short notices that close by themselves. Each function returns a key for `removeOverlay`. */
export const BaseToast = {
  info: notice('plain'),
  success: notice('success'),
  fail: notice('fail'),
  show: notice('plain'),
  loading: (...[content, duration, onClose, mask]: Arguments | [ToastRecord]): number =>
    raise('loading', isRecord(content) ? content : { content, duration, onClose, mask }),
};

/** Disables the back key while it is mounted. */
function BackKeyGuard() {
  useEffect(() => onBackKey(() => true), []);
  return null;
}

const guarded = (content: ReactNode) => (
  <>
    <BackKeyGuard />
    <Text size="h3" color="#fff">
      {content}
    </Text>
  </>
);

/** Short notices that close by themselves. A loading cover without a duration also disables the back key. */
export const Toast = {
  ...BaseToast,
  loading: (...[content, duration, onClose, mask]: Arguments): number =>
    BaseToast.loading({ content: duration === 0 ? guarded(content) : content, duration, onClose, mask }),
};

const styles = StyleSheet.create({
  screen: { position: 'absolute', inset: 0, paddingTop: '40%', alignItems: 'center', zIndex: 10 },
  low: { paddingTop: 0, justifyContent: 'center' },
  open: { pointerEvents: 'none' },
  box: {
    minWidth: scaleSize(200),
    maxWidth: '76%',
    alignItems: 'center',
    gap: whitespace,
    paddingVertical: scaleSize(24),
    paddingHorizontal: scaleSize(32),
    borderRadius: scaleSize(12),
    backgroundColor: dark_color,
  },
  hidden: { opacity: 0 },
  content: { alignItems: 'center' },
  text: { textAlign: 'center' },
});
