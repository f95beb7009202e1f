/**
 * Every colour of the application. Each name is also a CSS variable: `color: var(--inkMuted)`.
 * The theme sets them on the page, light or dark as the phone says.
 */
const fixed = {
  brand: '#A67C3D',
  // The frame stays dark in both variants.
  topBar: '#1F1C19',
  topBarText: '#EBDDC2',
  topBarEdge: '#2E2822',
  navBar: '#171411',
  navIdle: '#A6998A',
  gold: '#D9B77A',
  heroTitle: '#F6EEDF',
  // Dark enough for white text.
  whatsApp: '#0F8445',
};

export const lightColors = {
  ...fixed,
  accent: '#7E5A26',
  onAccent: '#FFFFFF',
  accentTint: '#F4E6CC',
  onAccentTint: '#4A3412',
  page: '#F5F0E8',
  ink: '#1F1A15',
  inkMuted: '#6B6054',
  outline: '#B8AB99',
  outlineSoft: '#E6DDCF',
  layer0: '#FFFFFF',
  layer1: '#FBF8F3',
  layer2: '#F2ECE3',
  layer3: '#ECE5DA',
  layer4: '#E5DDD0',
  cardFill: '#FFFFFF',
  danger: '#BA1A1A',
  onDanger: '#FFFFFF',
  dangerTint: '#FFDAD6',
  onDangerTint: '#93000A',
  warning: '#9A5207',
  warningTint: '#FCEAD2',
  done: '#17693F',
  doneTint: '#DAF2E4',
};

export type Colors = Record<keyof typeof lightColors, string>;

export const darkColors: Colors = {
  ...fixed,
  accent: '#D9B77A',
  onAccent: '#2A1E0C',
  accentTint: '#3B2D18',
  onAccentTint: '#F2DDB4',
  page: '#12100E',
  ink: '#F1E9DC',
  inkMuted: '#AB9F8F',
  outline: '#51463B',
  outlineSoft: '#2E2822',
  layer0: '#0E0C0A',
  layer1: '#181512',
  layer2: '#1C1915',
  layer3: '#221E1A',
  layer4: '#2A251F',
  cardFill: '#1C1915',
  danger: '#FFB4AB',
  onDanger: '#690005',
  dangerTint: '#93000A',
  onDangerTint: '#FFDAD6',
  warning: '#F0A651',
  warningTint: '#3A2A13',
  done: '#5CCB8F',
  doneTint: '#123325',
};
