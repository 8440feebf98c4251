/*
 * Declares a row that follows its worker every frame and can ask to send the worker home.
 */
#pragma once
#include "engine/core/Behaviour.h"

class Image;
class Label;
struct EmployeeData;

// The row of one hired worker on the staff screen.
class EmployeeUIBtn : public Behaviour {
public:
	Ref<Label> FIELD(employeeHeading);
	Ref<Label> FIELD(tagText);
	Ref<Image> FIELD(employeeTagImg);
	Ref<Image> FIELD(employeeDisplayImg);
	Ref<Label> FIELD(remTimeText);
	Ref<SceneObject> FIELD(fireBtn);

	Ref<SceneObject> employeeRef;
	// Index of the page in deptRefs, needed to count its rows again on removal.
	int deptPanelIndex = 0;
	// True from InitializeEmployeeBtn until RemoveBtn.
	bool isInitialized = false;

	void OnEveryFrame() override;

	void InitializeEmployeeBtn(Ref<SceneObject> worker, Shared<EmployeeData> data, int panelIndex);
	void RemoveBtn();
	void OPERATION(OnFirePressed)();
	void OnFireEmployee();
};
