import { useId } from 'react';

/** An id for a mask or gradient that no other drawing on the page has. */
export const useSvgId = (): string => `svg${useId().replace(/\W/g, '')}`;
