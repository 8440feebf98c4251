#include "game/services/offers/Welcomebackreward.h"

#include "engine/core/Register.h"
#include "engine/ui/Widgets.h"

REGISTER(Welcomebackreward)

void Welcomebackreward::OnCreated() { instance = this; }
void Welcomebackreward::OnFirstFrame() {  }
void Welcomebackreward::CheckForRewardPanel() {  }
void Welcomebackreward::ShowWelcomeRewardPanel() {  }
void Welcomebackreward::ShowOfflineRewardPanel() {  }
void Welcomebackreward::OnWatchAdClick() {  }
void Welcomebackreward::HideWelcomeBackPanel() {  }
void Welcomebackreward::closeFirebaseWelcomebackPanel() {  }
void Welcomebackreward::OnWatchSuccessRV(std::string) {  }
void Welcomebackreward::OnWatchFailureRV(std::string) {  }
