import type { ScriptedPageProps } from '#/components/web/ScriptedPage.native';

export type { ScriptedPageHandle } from '#/components/web/ScriptedPage.native';

/** Browsers don't let the app run scripts in pages of other origins. */
export const canLookInside = (): boolean => false;

export const ScriptedPage = (_: ScriptedPageProps) => null;
