#include "game/playerdata/record/ConstantUpdatedData.h"

#include "game/ads/W2ERecoveryDailyData.h"
#include "game/ads/W2ERecoveryRecord.h"
#include "game/playerdata/record/DaviDailyPuzzleProgress.h"
#include "game/playerdata/record/EventUserProgressCollection.h"
#include "game/playerdata/record/FailOfferUserState.h"
#include "game/playerdata/record/JigsawThemeProgress.h"
#include "game/playerdata/record/W2EAdCappingData.h"
#include "game/playerdata/record/XLEventUserProgressCollection.h"

ServerDataConfig::ConstantUpdatedData::ConstantUpdatedData()
    : UserEventProgressList(MakeShared<FirebaseData::EventUserProgressCollection>()),
      XLUserEventProgressList(MakeShared<FirebaseData::XLEventUserProgressCollection>()),
      JigsawThemeProgress(MakeShared<FirebaseData::JigsawThemeProgress>()),
      DaviDailyPuzzleProgress(MakeShared<FirebaseData::DaviDailyPuzzleProgress>()),
      FailOfferUserState(MakeShared<FirebaseData::FailOfferUserState>()),
      W2EAdCapping(MakeShared<W2EAdCappingData>()),
      W2ERecoveryRecord(MakeShared<::W2ERecoveryRecord>()),
      W2ERecoveryDailyData(MakeShared<::W2ERecoveryDailyData>()) {}
