import { Contact } from '#/screens/homepage/service/Contact';

export const Service = () => <Contact />;
