import type { PayloadAction } from '@reduxjs/toolkit';
import { defineSlice } from '#/services/session/slice';

/** What was typed into a saved document: the document as it was read, and as it was left, in the form for the device. */
interface UnsavedChanges {
  at: number;
  opened: object;
  held: object;
}

/**
 * The unsaved changes of opened documents, by name. The device has them while the app is in the background, where the
 * system may end it.
 */
export const unsavedChangesSlice = defineSlice({
  key: 'unsavedChanges',
  initialState: {} as Record<string, UnsavedChanges>,
  reducers: { keep: (_, { payload }: PayloadAction<Record<string, UnsavedChanges>>) => payload },
  stored: true,
});
