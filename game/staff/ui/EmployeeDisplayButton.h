#pragma once
#include "engine/core/Asset.h"
#include "engine/core/Behaviour.h"

class Image;
class Label;
struct EmployeeData;

// The card of a worker who can be hired.
class EmployeeDisplayButton : public Behaviour {
public:
	Ref<Label> FIELD(empTypeTxt);
	Ref<Label> FIELD(empDescTxt);
	Ref<Label> FIELD(responseTimeTxt);
	Ref<Label> FIELD(tagTxt);
	Ref<Label> FIELD(lockLevTxt);
	Ref<Label> FIELD(priceTxt);
	Ref<Label> FIELD(perDayTxt); // "per day" beside the price; hidden for workers hired by an ad
	Ref<Image> FIELD(tagImg);
	Ref<Image> FIELD(displayImg);
	Ref<Image> FIELD(lockImg);
	Ref<Image> FIELD(cashIconImg);
	Ref<SceneObject> FIELD(employeeHireBtn);
	SpriteName FIELD(cashIcon);
	SpriteName FIELD(rvIcon);

	Shared<EmployeeData> employeeData;
	int empIndex = 0, reqLevel = 0;

	void SetItemUI(Shared<EmployeeData> data, int index, int level);
	void UpdateItemUI();
	void OPERATION(OnActionPressed)();
	Ref<SceneObject> GetEmployeeHireBtn() const { return employeeHireBtn; }
};
