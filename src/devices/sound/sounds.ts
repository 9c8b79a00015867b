import exceptionOrder from '#assets/sounds/exception-order.wav';
import newOrder from '#assets/sounds/new-order.wav';
import refundOrder from '#assets/sounds/refund-order.wav';
import scanError from '#assets/sounds/scan-error.wav';
import scanErrorWtn from '#assets/sounds/scan-error-wtn.wav';
import scanSuccess from '#assets/sounds/scan-success.wav';

export const sounds = { scanSuccess, scanError, scanErrorWtn, newOrder, refundOrder, exceptionOrder };
export type Sound = keyof typeof sounds;
