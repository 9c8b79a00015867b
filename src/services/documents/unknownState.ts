/**
 * Stands for a state that the service leaves out. The number equals no state and isn't below any, so steps that depend
 * on the state aren't offered. It is sent as null.
 */
export const UNKNOWN_STATE = { stateCode: Number.NaN, stateName: '' };
