import { useEventListener } from 'expo';
import { useVideoPlayer, VideoView } from 'expo-video';
import { useRef } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { Icon } from '#/components/text/Icon';
import { scaleSize } from '#/components/theme/sizeScale';
import { $t } from '#/services/text/intl';

/** A still film. A press plays it on the full screen. */
export default function Film({ url }: { url: string }) {
  const view = useRef<VideoView>(null);
  const player = useVideoPlayer(url);
  const rest = () => {
    player.pause();
    player.seekBy(-player.currentTime);
  };
  useEventListener(player, 'playToEnd', rest);
  const play = () => {
    view.current?.enterFullscreen().catch(console.warn);
    player.replay();
  };

  return (
    <Pressable role="button" aria-label={$t({ defaultMessage: '播放视频' })} onPress={play} style={styles.cell}>
      <VideoView
        ref={view}
        player={player}
        nativeControls={false}
        surfaceType="textureView"
        onFullscreenExit={rest}
        style={styles.film}
      />
      <View style={styles.play}>
        <Icon name="play" size={scaleSize(60)} color="#fff" />
      </View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  cell: { flex: 1, backgroundColor: '#000' },
  film: { width: '100%', height: '100%', pointerEvents: 'none' },
  play: { ...StyleSheet.absoluteFill, justifyContent: 'center', alignItems: 'center', pointerEvents: 'none' },
});
