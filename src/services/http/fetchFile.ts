/**
 * Fetches a picture or another file. The copy that a browser keeps of a shown picture may lack the header that lets
 * scripts read it, so the file is always loaded again.
 */
export const fetchFile = (url: string): Promise<Response> => fetch(url, { cache: 'reload' });
