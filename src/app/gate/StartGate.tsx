import { type ReactNode, Suspense, useEffect } from 'react';
import { AppStateScope } from '#/account/appState';
import type { GateView } from '#/account/SessionGate';
import type { SessionState } from '#/account/SessionState';
import { SignInScreen } from '#/account/SignInScreen';
import type { SessionPhase } from '#/account/sessionPhase';
import { BrandLoadingScreen } from '#/app/gate/BrandLoadingScreen';
import { ClosedScreen } from '#/app/gate/ClosedScreen';
import { codeMissing, followSignIn, gate, heldVersion } from '#/app/gate/followSignIn';
import { openDownloadPage } from '#/app/gate/openDownloadPage';
import { UpdateRequiredScreen } from '#/app/gate/UpdateRequiredScreen';
import { useLive } from '#/data/useLive';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { PageHost } from '#/kit/pages/PageHost';
import { dropAllViews } from '#/kit/pages/pageStack';
import { useSharedValue } from '#/kit/sharedValue';
import { buildNumber } from '#/platform/buildNumber';

interface Homes {
  /** For those who work in a business. */
  home: ReactNode;
  /** For those who run Ortafel. */
  administration?: ReactNode;
}

/** Shows the one screen that fits the person in front of it. */
export function StartGate(homes: Homes) {
  useEffect(followSignIn, []);
  const view = useLive(gate.view);
  const version = useSharedValue(heldVersion);
  const isCodeMissing = useSharedValue(codeMissing);
  const phase = isCodeMissing ? 'baglantiYok' : view.phase;
  const isOutdated = (version?.minBuild ?? 0) > buildNumber;

  useEffect(() => {
    if (isOutdated) {
      dropAllViews();
    } else if ((version?.latestBuild ?? 0) > buildNumber) {
      showSnackMessage("Ortafel'in yeni sürümü var.", 'Güncelle', openDownloadPage);
    }
  }, [version, isOutdated]);

  return (
    <AppStateScope value={view.session}>
      <PageHost>
        {isOutdated ? (
          <UpdateRequiredScreen message={version?.mesaj ?? ''} canSignOut={view.uid !== null} />
        ) : (
          <PhaseScreen phase={phase} view={view} {...homes} />
        )}
      </PageHost>
    </AppStateScope>
  );
}

interface PhaseScreenProps extends Homes {
  phase: SessionPhase;
  view: GateView<SessionState>;
}

function PhaseScreen({ phase, view, home, administration }: PhaseScreenProps) {
  switch (phase) {
    case 'yukleniyor':
      return <BrandLoadingScreen />;
    case 'giris':
      return <SignInScreen />;
    case 'usta':
      return <Suspense fallback={<BrandLoadingScreen />}>{home}</Suspense>;
    case 'yonetici':
      return <Suspense fallback={<BrandLoadingScreen />}>{administration}</Suspense>;
    default:
      return <ClosedScreen phase={phase} view={view} />;
  }
}
