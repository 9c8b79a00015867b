/** Only some Android terminals have a built-in printer. */
export const terminalPrinter: { write: (bytes: number[]) => Promise<void> } | undefined = undefined;
