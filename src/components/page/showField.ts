/** Android scrolls by itself to the field that is typed in, whenever the list around it becomes lower. */
export const showField = (): void => {};
