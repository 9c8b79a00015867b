import { createContext, type ReactNode, use } from 'react';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';

interface Foot {
  /** The height of the system's bar, which covers the foot of the screen. */
  bar: number;
  /** The part of it that the page around leaves free. A bar of the app extends into it with its own colour. */
  free: number;
}

export const FootContext = createContext<Foot | undefined>(undefined);

/** Returns the room that a bar at the foot of the screen must leave free. */
export function useFoot(): Foot {
  const bar = use(SafeAreaInsetsContext)?.bottom ?? 0;
  return use(FootContext) ?? { bar, free: 0 };
}

const NOTHING: Foot = { bar: 0, free: 0 };

interface AboveBarProps {
  /** Whether that bar is shown now. */
  hasBar?: boolean;
  children: ReactNode;
}

/** Holds content above a bar that leaves room for the system's bar by itself. */
export const AboveBar = ({ hasBar = true, children }: AboveBarProps) => (
  <FootContext value={hasBar ? NOTHING : undefined}>{children}</FootContext>
);
