#pragma once
#include <GLES3/gl3.h>
#include <glm/glm.hpp>

#include <map>
#include <string>

// A thin layer over OpenGL ES 3: programs, textures and pictures to draw into. For the renderer's own source files.

class Program {
public:
	Program() = default;
	Program(const std::string& defines, const std::string& vertex, const std::string& pixel);
	Program(const Program&) = delete;
	~Program() { glDeleteProgram(id); }

	void Use() const { glUseProgram(id); }
	// Sets a uniform. Call Use() before.
	void Set(const char* name, int value) { glUniform1i(Find(name), value); }
	void Set(const char* name, float value) { glUniform1f(Find(name), value); }
	void Set(const char* name, glm::vec2 value) { glUniform2fv(Find(name), 1, &value.x); }
	void Set(const char* name, glm::vec3 value) { glUniform3fv(Find(name), 1, &value.x); }
	void Set(const char* name, glm::vec4 value) { glUniform4fv(Find(name), 1, &value.x); }
	void Set(const char* name, const glm::vec4* values, int count) { glUniform4fv(Find(name), count, &values->x); }

private:
	GLuint id = 0;
	std::map<std::string, GLint, std::less<>> places;
	GLint Find(const char* name);
};

GLuint MakeTexture(GLenum format, int width, int height, GLenum filter, int levels = 1);

// A picture that can be drawn into.
struct Sheet {
	int width = 0, height = 0;
	GLuint frame = 0, colour = 0, depth = 0;
	bool isTexture = false; // shaders can read its colours

	static Sheet Make(int width, int height, int samples, bool isTexture);
	static Sheet MakeDepthMap(int size); // has only depths; a shader that reads it compares them with its own
	void End();
	void Use() const;
};
void CopySheet(const Sheet& from, const Sheet& to);
