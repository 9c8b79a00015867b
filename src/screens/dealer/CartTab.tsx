import { Page } from '#/components/page/Page';

export const CartTab = () => <Page />;
