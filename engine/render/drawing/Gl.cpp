/*
 * Compiles shader pairs into linked programs, allocates textures, and builds, binds, copies and
 * frees pictures to draw into. All of it works through OpenGL's current bindings, so a call leaves
 * its new program, texture or framebuffer bound, and later steps here rely on that. Failures to
 * compile, to link or to complete a framebuffer are only logged, and the object is handed out all
 * the same. A Sheet is a plain set of handles without a destructor: copies share the same OpenGL
 * objects, and one owner has to call End().
 */
#include "engine/render/drawing/Gl.h"

#include "engine/core/Log.h"

static void AddShader(GLuint program, GLenum type, const std::string& text) {
	// The version line must come first in a shader, so the defines can only follow it as part of
	// `text`.
	const std::string whole = "#version 300 es\nprecision highp float;\nprecision highp int;\nprecision highp sampler2DShadow;\n" + text;
	const char* const source = whole.c_str();
	const GLuint shader = glCreateShader(type);
	glShaderSource(shader, 1, &source, nullptr);
	glCompileShader(shader);
	GLint isCompiled;
	glGetShaderiv(shader, GL_COMPILE_STATUS, &isCompiled);
	if (!isCompiled) {
		char fault[1000];
		glGetShaderInfoLog(shader, sizeof fault, nullptr, fault);
		LogError("shader: {0}", fault);
	}
	glAttachShader(program, shader);
	glDeleteShader(shader); // OpenGL keeps it until the program is deleted
}

Program::Program(const std::string& defines, const std::string& vertex, const std::string& pixel) : id(glCreateProgram()) {
	AddShader(id, GL_VERTEX_SHADER, defines + vertex);
	AddShader(id, GL_FRAGMENT_SHADER, defines + pixel);
	glLinkProgram(id);
	GLint isLinked;
	glGetProgramiv(id, GL_LINK_STATUS, &isLinked);
	if (!isLinked) {
		char fault[1000];
		glGetProgramInfoLog(id, sizeof fault, nullptr, fault);
		LogError("shader program: {0}", fault);
	}
	// Block 0 is where the renderer binds its buffer of frame values. Programs that don't declare
	// the block are skipped.
	if (const GLuint block = glGetUniformBlockIndex(id, "Frame"); block != GL_INVALID_INDEX)
		glUniformBlockBinding(id, block, 0);
	// Uniforms are set on the program in use, so this must come before the two texture units are
	// assigned.
	Use();
	Set("uPicture", 0);
	Set("uShadowMap", 1);
}

GLint Program::Find(const char* name) {
	const auto known = places.find(name);
	// A name that the program lacks is remembered as -1, and OpenGL ignores values set there. So
	// the constructor can set both samplers in every program.
	return known != places.end() ? known->second : places[name] = glGetUniformLocation(id, name);
}

GLuint MakeTexture(GLenum format, int width, int height, GLenum filter, int levels) {
	GLuint texture;
	glGenTextures(1, &texture);
	glBindTexture(GL_TEXTURE_2D, texture);
	glTexStorage2D(GL_TEXTURE_2D, levels, format, width, height);
	// Only minifying can use mipmaps. Storage for all levels is reserved here but not filled.
	glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GLint(levels > 1 ? GL_LINEAR_MIPMAP_NEAREST : filter));
	glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GLint(filter));
	glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
	glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
	return texture;
}

Sheet Sheet::Make(int width, int height, int samples, bool isTexture) {
	Sheet canvas{width, height};
	canvas.isTexture = isTexture;
	glGenFramebuffers(1, &canvas.frame);
	glBindFramebuffer(GL_FRAMEBUFFER, canvas.frame);
	if (isTexture) {
		canvas.colour = MakeTexture(GL_RGBA8, width, height, GL_LINEAR);
		glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, canvas.colour, 0);
	} else {
		glGenRenderbuffers(1, &canvas.colour);
		glBindRenderbuffer(GL_RENDERBUFFER, canvas.colour);
		glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, GL_RGBA8, width, height);
		glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, canvas.colour);
	}
	glGenRenderbuffers(1, &canvas.depth);
	glBindRenderbuffer(GL_RENDERBUFFER, canvas.depth);
	// All attachments need the same number of samples, so `samples` must be 0 if the colours are a
	// texture.
	glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, GL_DEPTH24_STENCIL8, width, height);
	glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_RENDERBUFFER, canvas.depth);
	if (glCheckFramebufferStatus(GL_FRAMEBUFFER) != GL_FRAMEBUFFER_COMPLETE)
		LogError("a picture of {0} x {1} can't be drawn into", width, height);
	return canvas;
}

Sheet Sheet::MakeDepthMap(int size) {
	Sheet map{size, size};
	map.isTexture = true;
	// The depths are kept in `colour` and `depth` stays 0, so End() frees them as a texture.
	map.colour = MakeTexture(GL_DEPTH_COMPONENT16, size, size, GL_LINEAR);
	// Acts on the texture that MakeTexture left bound. A shader then reads 1 where its own depth
	// is at most the stored one, otherwise 0, and linear filtering blends these results.
	glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE);
	glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_FUNC, GL_LEQUAL);
	glGenFramebuffers(1, &map.frame);
	glBindFramebuffer(GL_FRAMEBUFFER, map.frame);
	glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, map.colour, 0);
	const GLenum nothing = GL_NONE;
	glDrawBuffers(1, &nothing);
	return map;
}

void Sheet::End() {
	glDeleteFramebuffers(1, &frame);
	if (isTexture)
		glDeleteTextures(1, &colour);
	else
		glDeleteRenderbuffers(1, &colour);
	// OpenGL ignores the name 0, so End() also works on an empty sheet or a depth map.
	glDeleteRenderbuffers(1, &depth);
	*this = {};
}

void Sheet::Use() const {
	glBindFramebuffer(GL_FRAMEBUFFER, frame);
	glViewport(0, 0, width, height);
}

void CopySheet(const Sheet& from, const Sheet& to) {
	glBindFramebuffer(GL_READ_FRAMEBUFFER, from.frame);
	glBindFramebuffer(GL_DRAW_FRAMEBUFFER, to.frame);
	// Both rectangles have the size of `from`, so nothing is scaled, and only colours are copied.
	glBlitFramebuffer(0, 0, from.width, from.height, 0, 0, from.width, from.height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
}
