# Presets that use another build's pictures and sounds run this script to bring them up to date. The lock
# makes builds that run at the same time wait for each other.
file(LOCK ${FOLDER}.lock GUARD PROCESS)
if(NOT EXISTS ${FOLDER}/build.ninja)
  execute_process(COMMAND ${CMAKE_COMMAND} --preset ${PRESET} WORKING_DIRECTORY ${SOURCE}
    OUTPUT_QUIET COMMAND_ERROR_IS_FATAL ANY)
endif()
execute_process(COMMAND ${CMAKE_COMMAND} --build ${FOLDER} --target content_art COMMAND_ERROR_IS_FATAL ANY)
