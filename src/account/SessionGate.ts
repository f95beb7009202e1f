import { BehaviorSubject, type Observable, Subscription } from 'rxjs';
import {
  type Awaited,
  closedPhases,
  isSignInOutdated,
  type SessionPhase,
  sessionPhaseOf,
  sessionRightsKey,
} from '#/account/sessionPhase';
import { cloudFailure, within } from '#/data/cloudFailure';
import { date, text } from '#/model/record';
import { isEmployeeUser, readUserProfile, type UserRecord } from '#/model/user';
import type { Fields } from '#/model/writes';

interface Found {
  fields: Fields | undefined;
  /** Missing in the phone's copy says nothing yet. */
  fromCache: boolean;
}
interface Session {
  setBusiness(business: UserRecord): void;
  setPerson(person: UserRecord): void;
  dispose(): void;
}

/** What the gate needs of the world around it. */
interface GateSurroundings<S extends Session> {
  watchUser(uid: string): Observable<Found>;
  readUserFromServer(uid: string): Promise<Found>;
  /** As `readUserFromServer`, but at once, however busy the phone is. */
  readUserPastStore(uid: string): Promise<Fields | undefined>;
  signedInAt(): Promise<Date>;
  makeSession(person: UserRecord, business: UserRecord): S;
  /** Closes the open pages; false when one of them holds unsaved work. */
  closePages(): Promise<boolean>;
  /** Completes when the page that held back has gone. */
  heldPageClosed(): Promise<void>;
  say(message: string): void;
  /** The password was renewed by somebody else. */
  signOutAtOnce(): Promise<void>;
}

export interface GateView<S> {
  phase: SessionPhase;
  uid: string | null;
  own: UserRecord | null;
  owner: UserRecord | null;
  /** The owner's telephone for a member who may no longer read the owner. */
  isletmeTel: string;
  session: S | undefined;
}

const nothingRead = {
  own: undefined as Awaited,
  owner: undefined as Awaited,
  ownerDenied: false,
  connectionFailed: false,
  isletmeTel: '',
  signedInAt: undefined as Date | undefined,
  passwordRenewedAt: null as Date | null,
  /** The password was renewed by somebody else: what the server refuses until the sign-out says nothing of the person. */
  isSignInOver: false,
};

/** Decides what a phone shows: it follows the sign-in, the person's own record and the owner's. */
export class SessionGate<S extends Session> {
  readonly view = new BehaviorSubject<GateView<S>>({
    phase: 'yukleniyor',
    uid: null,
    own: null,
    owner: null,
    isletmeTel: '',
    session: undefined,
  });
  private uid: string | null | undefined;
  private read = { ...nothingRead };
  private session: S | undefined;
  private rightsKey = '';
  private refreshing = false;
  private ownWatch: Subscription | undefined;
  private ownerWatch: Subscription | undefined;
  private readonly confirming = new Set<string>();

  constructor(private readonly around: GateSurroundings<S>) {}

  /** At every report of the sign-in service, and again when the person retries a failed first read. */
  onSignedInUserChanged(uid: string | null): void {
    this.ownWatch?.unsubscribe();
    this.stopOwnerWatch();
    this.endSession();
    this.read = { ...nothingRead };
    this.uid = uid;
    this.publish();
    if (uid === null) return;
    this.around.signedInAt().then(
      (moment) => {
        if (this.uid !== uid) return;
        this.read.signedInAt = moment;
        this.checkPassword();
      },
      (error) => console.error('Giriş anı okunamadı: ', error),
    );
    this.watchOwn(uid);
  }

  /** "Yeniden dene" */
  retry(): void {
    if (!this.uid) return;
    if (this.view.value.phase !== 'ekipKapali') {
      this.onSignedInUserChanged(this.uid);
      return;
    }
    this.stopOwnerWatch();
    this.read.owner = undefined;
    this.read.ownerDenied = false;
    this.publish();
    if (this.read.own) this.watchOwnerDocument(this.read.own);
  }

  private watchOwn(uid: string): void {
    this.ownWatch = this.around.watchUser(uid).subscribe({
      next: (found) => {
        if (!found.fields && found.fromCache)
          return this.confirmDocumentFromServer(
            uid,
            () => this.read.own,
            (confirmed) => this.takeOwn(uid, confirmed.fields),
          );
        this.takeOwn(uid, found.fields);
      },
      error: (error) => {
        console.error('Profil okunamadı: ', error);
        this.failFirstRead(this.read.own, () => {
          // Meanwhile the person may have retried by himself.
          if (this.ownWatch?.closed) this.watchOwn(uid);
        });
      },
    });
  }

  private takeOwn(uid: string, fields: Fields | undefined): void {
    const own = fields ? readUserProfile(uid, fields) : null;
    this.read.own = own;
    this.read.connectionFailed = false;
    this.read.isletmeTel = text.read(fields?.isletmeTel, new Date(), {});
    this.read.passwordRenewedAt = date.read(fields?.sifreYenilendi, new Date(), {});
    this.checkPassword();
    if (own && isEmployeeUser(own)) {
      this.watchOwnerDocument(own);
      if (this.read.owner) this.applyUserToSession(own, this.read.owner);
    } else if (own && own.rol !== 'admin' && own.rol !== 'satisBirimi') {
      this.applyUserToSession(own, own);
    }
    this.publish();
  }

  private watchOwnerDocument(own: UserRecord): void {
    if (this.ownerWatch) return;
    const uid = own.isletmeUid;
    if (!uid) {
      this.read.owner = null;
      return;
    }
    const takeOwner = (fields: Fields | undefined) => {
      const owner = fields ? readUserProfile(uid, fields) : null;
      this.read.owner = owner;
      this.read.ownerDenied = false;
      this.read.connectionFailed = false;
      if (owner && this.read.own) this.applyUserToSession(this.read.own, owner);
      this.publish();
    };
    this.ownerWatch = this.around.watchUser(uid).subscribe({
      next: (found) => {
        if (!found.fields && found.fromCache)
          return this.confirmDocumentFromServer(
            uid,
            () => this.read.owner,
            (confirmed) => takeOwner(confirmed.fields),
          );
        takeOwner(found.fields);
      },
      error: (error) => {
        console.error('İşletme okunamadı: ', error);
        this.stopOwnerWatch();
        if (cloudFailure(error)?.code === 'permission-denied') {
          void this.takeRefusal(own.id);
        } else {
          this.failFirstRead(this.read.owner, () => this.read.own && this.watchOwnerDocument(this.read.own));
        }
      },
    });
  }

  /** The person's own record may tell another reason, and be still on its way: his password was renewed. */
  private async takeRefusal(uid: string): Promise<void> {
    if (this.session) {
      // His lists are refused too, and would say so.
      this.endSession();
      this.read.owner = undefined;
      this.publish();
    }
    const asking = new Subscription();
    this.ownerWatch = asking;
    const fields = await within(10, this.around.readUserPastStore(uid)).catch(() => undefined);
    if (asking.closed) return;
    if (fields) this.takeOwn(uid, fields);
    this.stopOwnerWatch();
    this.read.owner = null;
    this.read.ownerDenied = true;
    this.publish();
  }

  /** A record that was read once stays on the screen; its watch starts again by itself. */
  private failFirstRead(known: Awaited, watchAgain: () => void): void {
    const uid = this.uid;
    if (known) {
      setTimeout(() => this.uid === uid && watchAgain(), 10_000);
      return;
    }
    this.read.connectionFailed = true;
    this.publish();
  }

  private async confirmDocumentFromServer(
    uid: string,
    known: () => Awaited,
    take: (found: Found) => void,
  ): Promise<void> {
    if (this.confirming.has(uid)) return;
    this.confirming.add(uid);
    const asker = this.uid;
    try {
      const found = await within(10, this.around.readUserFromServer(uid));
      if (this.uid === asker && !known()) take(found);
    } catch (error) {
      console.error('Sunucuya sorulamadı: ', error);
      if (this.uid === asker && !known()) {
        this.read.connectionFailed = true;
        this.publish();
      }
    } finally {
      this.confirming.delete(uid);
    }
  }

  private applyUserToSession(own: UserRecord, business: UserRecord): void {
    const isOut = isEmployeeUser(own) && (business.durdu || !(own.id in business.ekip));
    if (own.durdu || isOut || this.read.isSignInOver) return;
    const key = sessionRightsKey(own, business);
    if (!this.session) {
      this.session = this.around.makeSession(own, business);
      this.rightsKey = key;
      return;
    }
    if (key === this.rightsKey) {
      this.session.setPerson(own);
      this.session.setBusiness(business);
    } else {
      this.session.setBusiness(business);
      void this.refreshRights();
    }
  }

  /** Pages opened with the old rights are closed before the new session starts; unsaved work is waited for. */
  private async refreshRights(): Promise<void> {
    if (this.refreshing) return;
    this.refreshing = true;
    const old = this.session;
    let told = false;
    try {
      while (this.session && this.session === old) {
        const pair = this.currentPair();
        if (!pair) return;
        const [own, business] = pair;
        const [whose, whole] = isEmployeeUser(own)
          ? ['Yetkilerin', 'Yetkilerin güncellendi.']
          : ['Hesabın', 'Hesabın güncellendi; ekranlar yenilendi.'];
        if (sessionRightsKey(own, business) === this.rightsKey) {
          this.session.setPerson(own);
          this.session.setBusiness(business);
          return;
        }
        if (await this.around.closePages()) {
          const latest = this.currentPair();
          if (!latest || this.session !== old) return;
          this.endSession();
          this.session = this.around.makeSession(...latest);
          this.rightsKey = sessionRightsKey(...latest);
          this.publish();
          if (!told) this.around.say(whole);
          return;
        }
        if (!told) this.around.say(`${whose} güncellendi; bu sayfayı bitirince ekranlar yenilenecek.`);
        told = true;
        await this.around.heldPageClosed();
      }
    } finally {
      this.refreshing = false;
    }
  }

  private currentPair(): [own: UserRecord, business: UserRecord] | undefined {
    const { own, owner } = this.read;
    if (!own || own.rol === 'admin' || own.rol === 'satisBirimi') return undefined;
    if (!isEmployeeUser(own)) return [own, own];
    return owner ? [own, owner] : undefined;
  }

  private checkPassword(): void {
    const { isSignInOver, signedInAt, passwordRenewedAt } = this.read;
    if (isSignInOver || !isSignInOutdated(signedInAt, passwordRenewedAt)) return;
    this.read.isSignInOver = true;
    this.endSession();
    this.publish();
    void this.around.signOutAtOnce().then(() => this.around.say('Şifren yenilendi; yeni şifrenle gir.'));
  }

  private stopOwnerWatch(): void {
    this.ownerWatch?.unsubscribe();
    this.ownerWatch = undefined;
  }

  private endSession(): void {
    this.session?.dispose();
    this.session = undefined;
    this.rightsKey = '';
  }

  private publish(): void {
    const { uid } = this;
    const { own, owner, ownerDenied, connectionFailed, isletmeTel, isSignInOver } = this.read;
    const hasSession = !!this.session;
    const phase = isSignInOver
      ? 'yukleniyor'
      : sessionPhaseOf({ uid, own, owner, ownerDenied, connectionFailed, hasSession });
    // Lists that were refused meanwhile don't come back by themselves: whoever returns gets a new session.
    if (closedPhases.includes(phase)) this.endSession();
    this.view.next({
      phase,
      uid: uid ?? null,
      own: own ?? null,
      owner: owner ?? null,
      isletmeTel,
      session: this.session,
    });
  }
}
