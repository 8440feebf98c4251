#pragma once
#include "engine/core/Ref.h"

#include <glm/glm.hpp>

#include <vector>

class Camera;
class Ground;
class Look;
class Model;
class Outline;
struct DrawnModel;

// Lists everything that can be drawn. The behaviours add and remove themselves, also in a game that runs without a display.
struct Scenery {
	struct Thing {
		Model* model;
		const DrawnModel* drawn = nullptr;
		unsigned poseVersion = 0;
		glm::mat4 world{0};
		glm::vec3 centre{0};  // of a ball that encloses the thing
		float radius = 0;
		float scale = 1;
		int restingFrames = 0;
		bool hasKeptShadow = false;
		const Outline* outline = nullptr;
	};
	std::vector<Thing> things;
	std::vector<Camera*> cameras;
	std::vector<Look*> looks;
	std::vector<Outline*> outlines;
	std::vector<Ground*> grounds;
	std::vector<glm::vec4> changedShadows; // balls (centre, radius) whose shadows have to be drawn again
	int width = 1280, height = 720;     // pixels of the screen
	int curtains = 0;                   // widgets that hide the whole screen, see Curtain

	static Scenery& Current();
	void Enter(Model& model);
	void Leave(Model& model);

	template<class T> static void Enter(std::vector<T*>& list, T* one) { list.push_back(one); }
	template<class T> static void Leave(std::vector<T*>& list, T* one) { std::erase(list, one); }
};
