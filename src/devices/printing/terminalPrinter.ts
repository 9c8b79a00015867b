/** Only Android terminals have a printer inside; they have a file of their own beside this one. */
export const terminalPrinter: { write: (bytes: number[]) => Promise<void> } | undefined = undefined;
