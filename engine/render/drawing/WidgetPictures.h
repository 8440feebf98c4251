#pragma once
#include "engine/render/Pictures.h"
#include "engine/render/drawing/Gl.h"

#include <vector>

class Renderer;
struct DrawnModel;

// The pictures of widgets: one texture, filled as they are asked for. When it is full, the picture that
// nobody asked for the longest makes room.
class WidgetPictures {
public:
	const int cell; // pixels of a picture

	explicit WidgetPictures(int cell) : cell(cell), columns(width / cell) {}
	~WidgetPictures();
	Picture Find(const std::string& sprite);
	bool DrawWanted(Renderer& renderer); // once in a frame: a few of those that were asked for. False: there was none left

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
	std::map<std::string, int, std::less<>> known; // place among the fields
	int frame = 0;

	int TakeField();
	void Draw(Renderer& renderer, const DrawnModel& model, const std::string& sprite, int field);
};
