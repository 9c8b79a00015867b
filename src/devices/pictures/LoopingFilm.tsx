import { useVideoPlayer, VideoView } from 'expo-video';
import { StyleSheet } from 'react-native';

/** A silent film that starts by itself and repeats. Browsers only start films by themselves without sound. */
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
