import { NavigationContext, NavigationRouteContext } from '@react-navigation/native';
import type { Context } from 'react';

/**
 * The React contexts that phones pass from a screen to its overlays. Contexts of the app's root are available there
 * anyway. Other contexts that an overlay reads are added where they are created: `overlayContexts.add(…)`.
 */
// biome-ignore lint/suspicious/noExplicitAny: each context holds a type of its own.
export const overlayContexts = new Set<Context<any>>([NavigationContext, NavigationRouteContext]);
