import Svg, { Defs, G, Pattern, Rect, Text } from 'react-native-svg';

const look = { fontFamily: 'sans-serif', fontSize: 16, fill: 'rgb(156,162,169)' };

/** Covers the screen with the water mark. The phone repeats the tile as a pattern. */
export const WaterMarkSheet = ({ text }: { text: string }) => (
  <Svg width="100%" height="100%">
    <Defs>
      <Pattern id="tile" width="200" height="200" patternUnits="userSpaceOnUse">
        <G opacity={0.2} rotation={-16} originX={100} originY={100}>
          <Text {...look} x={190} y={62} textAnchor="end">
            {text}
          </Text>
          <Text {...look} x={10} y={146}>
            {text}
          </Text>
        </G>
      </Pattern>
    </Defs>
    <Rect width="100%" height="100%" fill="url(#tile)" />
  </Svg>
);
