import type { ScriptedPageProps } from '#/components/web/ScriptedPage.native';

export type { ScriptedPageHandle } from '#/components/web/ScriptedPage.native';

/** Browsers keep pages of different origins apart. */
export const canLookInside = (): boolean => false;

export const ScriptedPage = (_: ScriptedPageProps) => null;
