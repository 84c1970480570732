# Run by presets that take their pictures and sounds from another one's build: brings these up to date. Builds that run
# side by side wait for each other here.
file(LOCK ${FOLDER}.lock GUARD PROCESS)
if(NOT EXISTS ${FOLDER}/build.ninja)
  execute_process(COMMAND ${CMAKE_COMMAND} --preset ${PRESET} WORKING_DIRECTORY ${SOURCE}
    OUTPUT_QUIET COMMAND_ERROR_IS_FATAL ANY)
endif()
execute_process(COMMAND ${CMAKE_COMMAND} --build ${FOLDER} --target content_art COMMAND_ERROR_IS_FATAL ANY)
