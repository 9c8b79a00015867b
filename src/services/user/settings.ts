import { backOffice } from '#/services/http/calls';
import { START_PATIENCE } from '#/services/http/timeLimit';
import type { Setting } from '#/services/session/setting';

const basic = backOffice('/vireon-center/v2/basic', 'content');

/** Reads the book parameters for `setting`. */
export const getSettins = basic.get<Partial<Setting>>('/bookParam/find', { timeout: START_PATIENCE });

/** Reads the format of scale labels. */
export const getBarCodeParam = basic.get<Setting['barcodeParams'] | undefined>('/barCodeParam/read', {
  timeout: START_PATIENCE,
});
