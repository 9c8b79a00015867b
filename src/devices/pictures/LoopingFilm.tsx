import { useVideoPlayer, VideoView } from 'expo-video';
import { StyleSheet } from 'react-native';

/** A film that plays by itself, again and again, without a sound: browsers let no other begin unasked. */
export default function LoopingFilm({ url }: { url: string }) {
  const player = useVideoPlayer(url, (made) => {
    made.loop = true;
    made.muted = true;
    made.play();
  });
  return (
    <VideoView
      player={player}
      nativeControls={false}
      contentFit="cover"
      surfaceType="textureView"
      style={styles.film}
    />
  );
}

const styles = StyleSheet.create({ film: { width: '100%', height: '100%', pointerEvents: 'none' } });
