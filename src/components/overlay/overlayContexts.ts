import { NavigationContext, NavigationRouteContext } from '@react-navigation/native';
import type { Context } from 'react';

/**
 * The contexts of a screen that phones hand on to its overlays; what the root provides reaches them anyway.
 * A context of your own that an overlay reads is added where it is made: `overlayContexts.add(…)`.
 */
// biome-ignore lint/suspicious/noExplicitAny: each context holds a type of its own.
export const overlayContexts = new Set<Context<any>>([NavigationContext, NavigationRouteContext]);
