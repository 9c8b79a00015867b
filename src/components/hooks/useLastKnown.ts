import { useState } from 'react';

/** What is known, and while something else loads what was known before: its cards keep their places. */
export function useLastKnown<Data>(data: Data | undefined): Data | undefined {
  const [known, setKnown] = useState(data);
  if (data !== undefined && data !== known) setKnown(data);
  return data ?? known;
}
