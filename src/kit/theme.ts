import { createTheme } from '@mui/material/styles';
import { type Colors, darkColors, lightColors } from '#/kit/palette';

const font = "'Plus Jakarta Sans Variable', 'Plus Jakarta Sans', system-ui, sans-serif";

const paleOutline = (percent: number) => `color-mix(in srgb, var(--outline) ${percent}%, transparent)`;

function colorScheme(colors: Colors) {
  return {
    ...colors,
    palette: {
      // Pressed and pointed at, a button changes only a little: its label stays readable.
      tonalOffset: 0.08,
      primary: { main: colors.accent, contrastText: colors.onAccent },
      secondary: { main: colors.accentTint, contrastText: colors.onAccentTint },
      error: { main: colors.danger, contrastText: colors.onDanger },
      warning: { main: colors.warning },
      success: { main: colors.done },
      info: { main: colors.accent },
      text: { primary: colors.ink, secondary: colors.inkMuted },
      background: { default: colors.page, paper: colors.layer1 },
      divider: colors.outlineSoft,
      action: {
        active: colors.inkMuted,
        disabled: `color-mix(in srgb, ${colors.inkMuted} 55%, transparent)`,
        disabledBackground: colors.layer4,
      },
    },
  };
}

/**
 * Light and dark in one theme. Styles of our own read its variables: `var(--ink)`, `var(--cardFill)`. Material UI's
 * `trTR` is left out: it only has texts for controls that nothing here uses, and costs each start a tenth of a second.
 */
export const appTheme = createTheme({
  cssVariables: { cssVarPrefix: '', colorSchemeSelector: 'class' },
  colorSchemes: { light: colorScheme(lightColors), dark: colorScheme(darkColors) },
  motion: { reducedMotion: 'system' },
  focusVisible: { outlineColor: 'var(--focusRing, var(--accent))' },
  shape: { borderRadius: 14 },
  typography: {
    fontFamily: font,
    h4: { fontWeight: 800 },
    h5: { fontWeight: 700 },
    h6: { fontWeight: 700 },
    subtitle1: { fontWeight: 700 },
    subtitle2: { fontWeight: 600 },
    button: { textTransform: 'none' },
  },
  components: {
    MuiPaper: { styleOverrides: { root: { backgroundImage: 'none' } } },
    MuiButton: {
      // The ring around it shows the focus: the ripple's blot would lie on the words.
      defaultProps: { disableElevation: true, disableFocusRipple: true },
      styleOverrides: {
        root: {
          borderRadius: 14,
          minHeight: 50,
          variants: [
            {
              props: { variant: 'contained' },
              style: {
                fontSize: 15,
                fontWeight: 700,
                padding: '8px 22px',
                // What can't be pressed yet is still read.
                '&.Mui-disabled:not(.MuiButton-loading)': { color: 'var(--inkMuted)' },
              },
            },
            {
              props: { variant: 'outlined' },
              style: { fontSize: 14.5, fontWeight: 600, padding: '8px 20px' },
            },
            {
              props: { variant: 'outlined', color: 'primary' },
              style: { borderColor: paleOutline(55) },
            },
            { props: { variant: 'text' }, style: { fontSize: 14.5, fontWeight: 600, padding: '8px 14px' } },
            {
              // It works, it isn't out of order: grey would say the wrong thing.
              props: { variant: 'contained', loading: true },
              style: {
                '&.Mui-disabled': { backgroundColor: 'var(--variant-containedBg)', opacity: 0.75 },
                '& .MuiButton-loadingIndicator': { color: 'var(--variant-containedColor)' },
              },
            },
            {
              // Its words go on beside the circle.
              props: { variant: 'contained', loading: true, loadingPosition: 'start' },
              style: { '&.Mui-disabled': { color: 'var(--variant-containedColor)' } },
            },
          ],
        },
        startIcon: { '& > svg': { width: 20, height: 20 } },
        endIcon: { '& > svg': { width: 20, height: 20 } },
      },
    },
    MuiIconButton: { styleOverrides: { root: { padding: 12, '& > svg': { width: 24, height: 24 } } } },
    // One that also grows and shrinks is redrawn by the processor that it waits for, also behind an open dialog.
    MuiCircularProgress: { defaultProps: { disableShrink: true } },
    MuiFab: {
      defaultProps: { color: 'primary' },
      styleOverrides: {
        root: {
          borderRadius: 18,
          boxShadow: 'var(--shadows-2)',
          '&:active': { boxShadow: 'var(--shadows-4)' },
          '& > svg': { width: 24, height: 24 },
        },
        extended: {
          height: 56,
          padding: '0 20px',
          gap: 10,
          borderRadius: 18,
          fontSize: 15,
          fontWeight: 700,
        },
      },
    },
    // Heights follow the text: people enlarge it on their phones.
    MuiInputBase: {
      styleOverrides: {
        root: { lineHeight: 1.4375 },
        input: {
          height: 'auto',
          minHeight: '1.4375em',
          '&::placeholder': { color: 'var(--inkMuted)', opacity: 1 },
        },
      },
    },
    MuiFormLabel: { styleOverrides: { root: { lineHeight: 1.4375 } } },
    MuiOutlinedInput: {
      styleOverrides: {
        root: {
          background: 'var(--cardFill)',
          borderRadius: 14,
          '& .MuiOutlinedInput-notchedOutline': { borderColor: 'var(--outline)', padding: '0 10px' },
          '&:hover .MuiOutlinedInput-notchedOutline': { borderColor: 'var(--outline)' },
          '&.Mui-focused .MuiOutlinedInput-notchedOutline': {
            borderColor: 'var(--accent)',
            borderWidth: 1.6,
          },
          '&.Mui-error .MuiOutlinedInput-notchedOutline': { borderColor: 'var(--danger)' },
          '&.Mui-disabled .MuiOutlinedInput-notchedOutline': { borderColor: 'var(--outlineSoft)' },
        },
        input: { padding: '15px 16px' },
        // The frame has the distance already, or the sign beside the text.
        multiline: { padding: '15px 16px', '& textarea': { padding: 0 } },
        adornedStart: { '& input': { paddingLeft: 0 } },
        adornedEnd: { '& input': { paddingRight: 0 } },
      },
    },
    MuiInputLabel: {
      styleOverrides: {
        outlined: {
          transform: 'translate(16px, 15px) scale(1)',
          '&.MuiInputLabel-shrink': { transform: 'translate(16px, -9px) scale(0.75)' },
        },
      },
    },
    MuiCard: {
      defaultProps: { elevation: 0 },
      styleOverrides: {
        root: { background: 'var(--cardFill)', border: '1px solid var(--outlineSoft)', borderRadius: 18 },
      },
    },
    MuiChip: {
      styleOverrides: {
        root: {
          height: 36,
          borderRadius: 12,
          fontSize: 14,
          fontWeight: 600,
          color: 'var(--ink)',
          background: 'var(--cardFill)',
          border: `1px solid ${paleOutline(45)}`,
          // A chip is lower than a thumb needs.
          '&.MuiChip-clickable::before': { content: '""', position: 'absolute', inset: '-7px 0' },
          '&.MuiChip-clickable:hover': { background: 'var(--layer2)' },
          '&.MuiChip-colorPrimary, &.MuiChip-colorPrimary:hover': { background: 'var(--accentTint)' },
        },
      },
    },
    MuiToggleButton: {
      styleOverrides: {
        root: {
          minHeight: 48,
          fontSize: 14,
          fontWeight: 600,
          color: 'var(--ink)',
          borderColor: paleOutline(55),
          '&:hover': { background: 'transparent' },
          '&.Mui-selected': { color: 'var(--onAccentTint)', background: 'var(--accentTint)' },
          '&.Mui-selected:hover': {
            background: 'color-mix(in srgb, var(--onAccentTint) 8%, var(--accentTint))',
          },
        },
      },
    },
    MuiDivider: { styleOverrides: { root: { borderColor: 'var(--outlineSoft)' } } },
    MuiDialog: { styleOverrides: { paper: { background: 'var(--layer1)', borderRadius: 22 } } },
    MuiDialogTitle: { styleOverrides: { root: { fontSize: 20, fontWeight: 800, color: 'var(--ink)' } } },
    MuiDialogActions: { styleOverrides: { root: { padding: '8px 20px 20px' } } },
    MuiDrawer: {
      styleOverrides: {
        paper: {
          background: 'var(--layer1)',
          '&.MuiDrawer-paperAnchorBottom': { borderRadius: '24px 24px 0 0' },
        },
      },
    },
    MuiMenu: { styleOverrides: { paper: { background: 'var(--layer1)', borderRadius: 14 } } },
    MuiMenuItem: { styleOverrides: { root: { minHeight: 48, gap: 12 } } },
    MuiListItem: { styleOverrides: { root: { padding: '0 16px' } } },
    MuiListItemButton: { styleOverrides: { root: { minHeight: 48, padding: '0 16px' } } },
    MuiBottomNavigation: {
      styleOverrides: { root: { height: 68, background: 'var(--navBar)', '--focusRing': 'var(--gold)' } },
    },
    MuiSnackbarContent: {
      styleOverrides: {
        root: {
          borderRadius: 14,
          background: 'var(--topBar)',
          color: 'var(--topBarText)',
          fontSize: 14.5,
          fontWeight: 500,
        },
      },
    },
  },
});
