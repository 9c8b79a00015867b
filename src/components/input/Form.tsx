/** The container of a screen with input fields. It keeps clear of the keyboard as every page does. */
export { Page as Form } from '#/components/page/Page';
