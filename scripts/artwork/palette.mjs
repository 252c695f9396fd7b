/** The night stadium: deep navy, one light source, one accent; yellow only for favourites. */
export const colors = {
  night: '#00071F',
  navy: '#0B1436',
  card: '#1A2036',
  cardLight: '#2A3358',
  accent: '#3567FD',
  accentLight: '#589AFF',
  rim: '#A9C4FF',
  white: '#FFFFFF',
  yellow: '#FFC700',
};
