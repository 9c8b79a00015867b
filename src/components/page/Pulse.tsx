import { type ReactNode, useEffect, useState } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import { Fade } from '#/components/page/Fade';

interface Props {
  minOpacity: number;
  maxOpacity: number;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
}

/** Pulsates its children while something is loading. */
export function Pulse({ minOpacity, maxOpacity, style, children }: Props) {
  const [dim, setDim] = useState(false);
  useEffect(() => {
    const timer = setInterval(() => setDim((current) => !current), 800);
    return () => clearInterval(timer);
  }, []);
  return (
    <Fade opacity={dim ? minOpacity : maxOpacity} duration={500} style={style}>
      {children}
    </Fade>
  );
}
