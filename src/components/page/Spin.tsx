import { type ComponentType, type DependencyList, type ReactNode, useEffect, useState } from 'react';
import { ActivityIndicator, Image, StyleSheet, View } from 'react-native';
import { useRequest } from '#/components/hooks/useRequest';
import { Fade } from '#/components/page/Fade';
import { Pulse } from '#/components/page/Pulse';
import { WhiteSpace } from '#/components/page/WhiteSpace';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import { grey_color, whitespace_lg } from '#/components/theme/themeTokens';
import { messageOf } from '#/services/http/reply';
import { delay } from '#/services/platform/runtime';
import { $t } from '#/services/text/intl';
import errorPicture from '#assets/img/load-error.png';
import loadingPicture from '#assets/img/loading.png';

const FADE = 700;
/** A cover that only flashes up is worse than one that stays a moment. */
const SHORTEST = 500;

interface SpinProps {
  /** Anything but false covers the children. */
  loading?: boolean;
  /** A plain spinner in place of the picture. */
  toast?: boolean;
  children?: ReactNode;
}

export function Spin({ loading = true, toast, children }: SpinProps) {
  const [covered, setCovered] = useState(loading);
  if (loading && !covered) setCovered(true);

  useEffect(() => {
    if (loading) return;
    const timer = setTimeout(() => setCovered(false), FADE);
    return () => clearTimeout(timer);
  }, [loading]);

  return (
    <>
      {children}
      {covered && (
        <Fade opacity={loading ? 1 : 0} duration={loading ? 0 : FADE} style={[styles.cover, !loading && styles.fading]}>
          {toast ? (
            <ActivityIndicator size="large" color={grey_color} />
          ) : (
            <Pulse minOpacity={0.5} maxOpacity={1}>
              <Image source={loadingPicture} style={styles.loadingPicture} />
            </Pulse>
          )}
          <Text role="status" size="normal" color="grey" style={styles.loadingText}>
            {$t({ defaultMessage: '正在努力加载中...' })}
          </Text>
        </Fade>
      )}
    </>
  );
}

function LoadError({ error }: { error: unknown }) {
  return (
    <View style={styles.error}>
      <View style={styles.upperHalf} />
      <Image source={errorPicture} style={styles.errorPicture} />
      <WhiteSpace />
      <Text role="alert" size="h3" color="grey" style={styles.message}>
        {messageOf(error)}
      </Text>
    </View>
  );
}

interface SpinRequest<Data> {
  request: () => Promise<Data>;
  render: (data: Data) => ReactNode;
  onSuccess?: (data: Data) => void;
  /** Asks again whenever one of these changes. */
  deps?: DependencyList;
}

type Outcome<Data> = { data: Data } | { error: unknown };

/** Loads a part of a screen: gives the element to place there. */
function useSpin<Data>({ request, render, onSuccess, deps = [] }: SpinRequest<Data>) {
  const [outcome, setOutcome] = useState<Outcome<Data>>();
  const { run, loading } = useRequest(
    // A failure is an outcome like any other, so that one that comes too late is dropped too.
    async (): Promise<Outcome<Data>> => {
      try {
        const [data] = await Promise.all([request(), delay(SHORTEST)]);
        return { data };
      } catch (error) {
        return { error };
      }
    },
    {
      toast: false,
      loadingState: true,
      // Every change of the dependencies counts, however fast they follow each other.
      throttleInterval: 0,
      onSuccess: (result) => {
        if ('data' in result) onSuccess?.(result.data);
        setOutcome(result);
      },
    },
  );
  useEffect(() => {
    run();
    // biome-ignore lint/correctness/useExhaustiveDependencies: the caller names them.
  }, deps);

  return (
    <Spin loading={loading || !outcome}>
      {outcome && ('error' in outcome ? <LoadError error={outcome.error} /> : render(outcome.data))}
    </Spin>
  );
}

type ScreenPart<Props> = Pick<Props, Extract<keyof Props, 'route' | 'navigation'>>;

/** A screen that loads before it opens. What `request` resolves to is added to the props of `Screen`. */
function wait<Props extends object, Loaded extends Partial<Props>>(
  Screen: ComponentType<Props>,
  { request }: { request: (props: ScreenPart<Props>) => Promise<Loaded> },
) {
  return function WaitingScreen(props: Omit<Props, keyof Loaded>) {
    return useSpin({
      request: () => request(props as unknown as ScreenPart<Props>),
      render: (loaded) => <Screen {...({ ...props, ...loaded } as unknown as Props)} />,
    });
  };
}

Spin.useSpin = useSpin;
Spin.wait = wait;

const styles = StyleSheet.create({
  cover: {
    position: 'absolute',
    inset: 0,
    zIndex: 1,
    justifyContent: 'center',
    alignItems: 'center',
    backgroundColor: '#fff',
  },
  fading: { pointerEvents: 'none' },
  loadingPicture: { width: scaleSize(112), height: scaleSize(260) },
  loadingText: { marginTop: scaleSize(38) },
  error: { flex: 1, alignItems: 'center', backgroundColor: '#fff' },
  // Gives way where a low window has no room for the message.
  upperHalf: { flexBasis: '50%', flexShrink: 1 },
  errorPicture: { width: scaleSize(330), height: scaleSize(369) },
  message: { paddingHorizontal: whitespace_lg, textAlign: 'center' },
});
