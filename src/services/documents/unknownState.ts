/**
 * Stands for the state of a document that its service leaves out. It equals no state and lies below none, so nothing is
 * offered that depends on one. To services it is nothing again.
 */
export const UNKNOWN_STATE = { stateCode: Number.NaN, stateName: '' };
