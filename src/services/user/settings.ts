import { backOffice } from '#/services/http/calls';
import type { Setting } from '#/services/session/setting';

const basic = backOffice('/vireon-center/v2/basic', 'content');

/** The book parameters that fill `setting`. */
export const getSettins = basic.get<Partial<Setting>>('/bookParam/find');

/** How scales write their labels. */
export const getBarCodeParam = basic.get<Setting['barcodeParams'] | undefined>('/barCodeParam/read');
