import { useState } from 'react';

/** Returns the data, or the previous data while new data loads, so that cards keep their places. */
export function useLastKnown<Data>(data: Data | undefined): Data | undefined {
  const [known, setKnown] = useState(data);
  if (data !== undefined && data !== known) setKnown(data);
  return data ?? known;
}
