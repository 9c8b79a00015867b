import { createContext, type ReactNode, use } from 'react';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';

interface Foot {
  /** The height of the system's bar, which lies over whatever is drawn at the foot of the screen. */
  bar: number;
  /** How much of it the page around leaves free. A bar of the app reaches into that with its own colour. */
  free: number;
}

export const FootContext = createContext<Foot | undefined>(undefined);

/** What a bar at the foot of the screen keeps clear of. */
export function useFoot(): Foot {
  const bar = use(SafeAreaInsetsContext)?.bottom ?? 0;
  return use(FootContext) ?? { bar, free: 0 };
}

const NOTHING: Foot = { bar: 0, free: 0 };

interface AboveBarProps {
  /** Whether that bar is there now. */
  hasBar?: boolean;
  children: ReactNode;
}

/** Holds what stands above a bar that keeps clear of the system's by itself. */
export const AboveBar = ({ hasBar = true, children }: AboveBarProps) => (
  <FootContext value={hasBar ? NOTHING : undefined}>{children}</FootContext>
);
