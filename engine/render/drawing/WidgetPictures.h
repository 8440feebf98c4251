#pragma once
#include "engine/render/Pictures.h"
#include "engine/render/drawing/Gl.h"

#include <vector>

class Renderer;
struct DrawnModel;

// The pictures of models that widgets show, all in one texture. Each is drawn when it is first wanted. If the texture is full, a new
// picture replaces the one that hasn't been wanted for the longest time.
class WidgetPictures {
public:
	const int cell; // width of a picture in pixels

	explicit WidgetPictures(int cell) : cell(cell), columns(width / cell) {}
	~WidgetPictures();
	Picture Find(const std::string& sprite);
	bool DrawWanted(Renderer& renderer); // call once a frame; draws a few wanted pictures. Returns false if there were none

private:
	static constexpr int width = 2048;
	const int columns;
	struct Field {
		std::string sprite;
		int lastAsked = 0;
		bool isDrawn = false;
	};
	GLuint texture = 0;
	Sheet large, plain;
	std::vector<Field> fields;
	std::map<std::string, int, std::less<>> known; // index in `fields`; -1: there is no such model
	int frame = 0;

	int TakeField();
	void Draw(Renderer& renderer, const DrawnModel& model, const std::string& sprite, int field);
};
