/*
 * Decodes the PNG named by the only argument and counts how often each colour occurs. The exit
 * code is 0 only if there are at least 50 colours and the most frequent one covers less than 90 %
 * of the picture; a wrong number of arguments or a failed read gives 1.
 */
#include <cstdio>
#include <map>
#include <png.h>
#include <vector>

// Fails if a picture is empty, which means that nearly all of it has one colour.
int main(int count, char** arguments) {
	png_image image{};
	image.version = PNG_IMAGE_VERSION;
	if (count != 2 || !png_image_begin_read_from_file(&image, arguments[1])) {
		std::printf("no picture: %s\n", image.message);
		return 1;
	}
	image.format = PNG_FORMAT_RGBA;
	std::vector<unsigned> pixels(std::size_t(image.width) * image.height);
	if (!png_image_finish_read(&image, nullptr, pixels.data(), 0, nullptr)) {
		std::printf("a broken picture: %s\n", image.message);
		return 1;
	}
	std::map<unsigned, std::size_t> colours;
	std::size_t most = 0;
	for (const unsigned pixel : pixels)
		most = std::max(most, ++colours[pixel]);
	const double share = double(most) / double(pixels.size());
	std::printf("%zu colours, the most frequent one on %.0f %% of the picture\n", colours.size(), share * 100);
	return colours.size() >= 50 && share < 0.9 ? 0 : 1;
}
