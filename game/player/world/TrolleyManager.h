#pragma once
#include "engine/core/Behaviour.h"

// The trolleys that are lent for watched ads, until the player owns one.
class TrolleyManager : public Behaviour {
public:
	static inline Ref<TrolleyManager> instance;

	std::vector<Ref<SceneObject>> FIELD(trolleys);
	std::string FIELD(hintAfter); // the lesson after which a hint tells the player of his trolley
	bool trolleyPromotionalPanelDisplayed = false;

	void OnCreated() override { instance = this; }
	void OnFirstFrame() override;

	void InitilizeTrolleyManager();
	void DisableTrolley(int index);
	void HideAllRVTrolleys();
	void ShowTrolleyPromotionalPanel();
	void OPERATION(HideTrolleyPromotionalPanel)();

private:
	Routine OnAreaLeft(std::string area);
};
