import { auditTime, BehaviorSubject, Subject, Subscription } from 'rxjs';
import { followSharedLists } from '#/account/followSharedLists';
import { LiveLists } from '#/account/LiveLists';
import { SharedLists } from '#/account/SharedLists';
import { backfillWarrantyEndsOnce } from '#/data/backfillWarrantyEnds';
import { ProfessionCatalogue } from '#/data/professionCatalogue';
import { watchOne } from '#/data/query';
import { DataRepository } from '#/data/repository';
import { effectiveBusinessRecord, type SettingGroup, visibleSettingGroups } from '#/model/hiddenSettings';
import { sameUser, type UserRecord } from '#/model/user';
import type { Fields } from '#/model/writes';

/** What every page of a signed-in person reads: who he is, which business, its records. Lives until his rights change. */
export class SessionState extends SharedLists {
  readonly repository: DataRepository;
  readonly currentUser: BehaviorSubject<UserRecord>;
  /** With only those settings that the person may see. */
  readonly business: BehaviorSubject<UserRecord>;
  private readonly tradeCatalogue = new ProfessionCatalogue(() => this.business.value.meslekler);
  /** The trades that all businesses choose from; empty until they have been read. */
  readonly professions = this.tradeCatalogue.professions;
  private readonly live = new LiveLists();
  /** Says that lists may be incomplete; undefined while all are well. */
  readonly readErrorBanner = this.live.readErrorBanner;
  readonly listsHaveAnswered = this.live.haveAnswered;
  private readonly subscriptions = new Subscription();
  /** Until then the business reads with usual settings, over which nobody should write his own. */
  readonly settingsAreHere = new BehaviorSubject(true);
  private readonly hiddenSettings: Partial<Record<SettingGroup, Fields>> = {};
  private watchesHiddenSettings = false;
  private hasLists = false;

  constructor(
    person: UserRecord,
    private storedBusiness: UserRecord,
  ) {
    super();
    this.currentUser = new BehaviorSubject(person);
    this.business = new BehaviorSubject(this.effectiveBusiness());
    this.repository = new DataRepository(storedBusiness.id, () => ({
      person: this.currentUser.value,
      business: this.business.value,
    }));
    this.subscribeHiddenSettings();
    void this.tradeCatalogue.loadProfessionCatalogue();
  }

  /** Called by every page once it is drawn: on a slow phone thousands of records would hold up the menu. */
  startLists(): void {
    if (this.hasLists || this.subscriptions.closed) return;
    this.hasLists = true;
    followSharedLists({ lists: this, live: this.live, repository: this.repository, business: this.business });
    if (!this.repository.isEmployee) {
      backfillWarrantyEndsOnce(this.repository).catch((error) => console.error('Dinleme hatası: ', error));
    }
  }

  /** "Yeniden dene" beside the `readErrorBanner`. */
  retryFailedSubscriptions(): void {
    this.live.retryFailedSubscriptions();
  }

  setBusiness(business: UserRecord): void {
    this.storedBusiness = business;
    this.subscribeHiddenSettings();
    this.publishBusiness();
  }

  setPerson(person: UserRecord): void {
    if (!sameUser(person, this.currentUser.value)) this.currentUser.next(person);
  }

  dispose(): void {
    this.subscriptions.unsubscribe();
    this.live.stop();
    this.tradeCatalogue.close();
  }

  private get groups(): SettingGroup[] {
    return visibleSettingGroups(this.currentUser.value, this.storedBusiness);
  }

  private effectiveBusiness(): UserRecord {
    return effectiveBusinessRecord(this.storedBusiness, this.groups, this.hiddenSettings);
  }

  private publishBusiness(): void {
    const business = this.effectiveBusiness();
    if (sameUser(business, this.business.value)) return;
    this.business.next(business);
    this.tradeCatalogue.businessChanged();
  }

  private subscribeHiddenSettings(): void {
    if (this.watchesHiddenSettings || this.subscriptions.closed || !this.storedBusiness.gizliTasindi) return;
    this.watchesHiddenSettings = true;
    const awaited = new Set(this.groups);
    this.settingsAreHere.next(awaited.size === 0);
    // Each redraws every page, and at the start they all come within a moment.
    const arrived = new Subject<void>();
    this.subscriptions.add(
      arrived.pipe(auditTime(30)).subscribe(() => {
        this.publishBusiness();
        if (awaited.size === 0) this.settingsAreHere.next(true);
      }),
    );
    for (const group of this.groups) {
      const settings = watchOne(this.repository.path('gizli', group), (_, fields) => fields);
      this.subscriptions.add(
        settings.subscribe({
          next: (fields) => {
            this.hiddenSettings[group] = fields ?? {};
            awaited.delete(group);
            arrived.next();
          },
          error: (error) => console.error(`Gizli ayar okunamadı (${group}): `, error),
        }),
      );
    }
  }
}
